import { nobleAction } from '#/api/noble_action';
import { Controller, registry } from '#/base/controller';
import { learn } from '#/base/learn';
import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { AutoUpdate } from '#/features/start/auto_update';
import { logout } from '#/features/start/logout';
import { showUpdateDialog } from '#/features/start/update_dialog';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The server has the user's word on what others may see of him once a membership has changed. */
const SETTLED = 1000;

/** While the settings are open, the app knows as well as the server whether the user wants invitations to pop up. */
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
    const dadavav = Dadavav.instance;
    const { id = 0 } = dadavav.currentLogonUser ?? {};
    const ask = () =>
      learn(dadavav, nobleAction.doGetHideInfo(id), (hidden) => {
        const me = dadavav.currentLogonUser;
        if (me && hidden && hidden.hideInvitePop !== me.hideInfo?.hideInvitePop) me.hideInfo = hidden;
      });
    await untilTold(this, ask);
  }
}

export const checkUpdate = new Act(async () => {
  const isHere = here();
  const hasNewer = await ShowProgressHud.during(AutoUpdate.tryUpdateManual());
  if (hasNewer && isHere()) void showUpdateDialog({ manual: true });
  else if (hasNewer) showToastWidget('发现新版本');
  else showToastWidget(hasNewer === undefined ? '网络连接异常' : '当前已是最新版本');
});

/** Whoever has no phone number hears first that he may not find back in. */
export const leaving = new Act(async () => {
  const isHere = here();
  const ask = async () => {
    const question = { title: '确认退出当前账户吗？', destructive: true };
    if (isHere() && (await showConfirmDialog(question))) await logout({ source: 'logout' });
  };
  const gate = registry.find(NotBindWechatController);
  if (gate) await gate.handleCheckHasBindWeChat(ask, { isLogoutTap: true });
  else await ask();
});
