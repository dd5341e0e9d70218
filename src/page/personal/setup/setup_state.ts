import { nobleAction } from '#/api/noble_action';
import { Controller, registry } from '#/base/controller';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { untilTold } from '#/control/until_told';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { AutoUpdate } from '#/features/start/auto_update';
import { logout } from '#/features/start/logout';
import { showUpdateDialog } from '#/features/start/update_dialog';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Milliseconds after which the server's record of the user contains a new membership. */
const SETTLED = 1000;

/** Loads what the user hides from others, and switches off invitations to the mic when the membership changes. */
export class BlockInvitationStatusController extends Controller {
  override onInit() {
    void this.#refresh();
    this.listen('vip_status_changed', () => {
      void nobleAction.doSetHide();
      const isMember = Dadavav.instance.currentLogonUser?.vipInfo?.svip?.status === 1;
      if (!isMember) setTimeout(() => void Dadavav.instance.doUpdateCurrentLoginUserInfo('user_data_changed'), SETTLED);
    });
  }

  async #refresh() {
    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const hideInfo = await untilTold(this, () => nobleAction.doGetHideInfo(id));
    if (hideInfo) Dadavav.instance.changeUser((me) => Object.assign(me, { hideInfo }));
  }
}

export async function checkUpdate() {
  const hasNewer = await ShowProgressHud.during(AutoUpdate.tryUpdateManual());
  if (hasNewer) void showUpdateDialog({ manual: true });
  else showToastWidget(hasNewer === undefined ? '网络连接异常' : '当前已是最新版本');
}

/** Logs out, after a question. Users without a phone number are asked to bind one first. */
export async function offerLogout() {
  const ask = async () => {
    if (await showConfirmDialog({ title: '确认退出当前账户吗？', destructive: true }))
      await logout({ source: 'logout' });
  };
  const gate = registry.find(NotBindWechatController);
  if (gate) await gate.handleCheckHasBindWeChat(ask, { isLogoutTap: true });
  else await ask();
}
