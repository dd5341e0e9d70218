import type { ApiResponse } from '#/api/api_common';
import { sources } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { Controller, registry } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { masked } from '#/base/mask';
import { here, nav } from '#/base/navigation';
import { text } from '#/base/record';
import { shared } from '#/base/shared';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { untilDone } from '#/control/until_told';
import { fromPageManager } from '#/utils/from_page_manager';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

const BINDING = '/not_bindding_wechat_login';

/** Keeps from some actions whoever logged in with WeChat or Apple and has no phone number yet. The home page puts it up. */
export class NotBindWechatController extends Controller {
  /** Masked; empty for none. */
  phone = '';
  bindInfoLoaded = false;

  override onInit() {
    void untilDone(this, async () => !(await this.load())?.isUnknown);
  }

  /** Runs the action, or leads to a phone number first: then the user begins anew. `source` names what asked. */
  async handleCheckHasBindWeChat(action: () => unknown, { isLogoutTap = false, source = '' } = {}) {
    const isHere = here();
    if (!this.phone) await ShowProgressHud.during(this.load()); // he may have bound one, and no answer has told so
    const isFree = !this.bindInfoLoaded || this.phone !== ''; // a server that doesn't answer keeps nobody back
    Logger.info(`phone binding: source = ${source}, loaded = ${this.bindInfoLoaded}, bound = ${this.phone !== ''}`);
    if (isFree) await action();
    else if (!isHere()) showToastWidget('请先绑定手机号');
    else if (isLogoutTap) await this.handleGoBindPhoneCode();
    else openBinding(source);
  }

  /** To be asked after a number was to be bound, but no answer says that it was. */
  async isBound(): Promise<boolean> {
    await this.load();
    return this.phone !== '';
  }

  /** A number was bound. */
  handleSetPhoneCode(phone: string) {
    change(this, () => Object.assign(this, { phone: masked(phone), bindInfoLoaded: true }));
    this.update();
  }

  /** Whoever logs out without a number may not find back in. */
  async handleGoBindPhoneCode() {
    const content = '为了您的账号安全，需要绑定手机号才能继续';
    const isBinding = await showConfirmDialog({ content, cancelText: '继续退出', confirmText: '去绑定' });
    if (isBinding) openBinding('signout');
    else if (isBinding === false) await sources.logout('logout');
  }

  /** What the server has answered; nothing for nobody. */
  readonly load = shared((): Promise<ApiResponse | null> => this.#ask());

  async #ask() {
    const answer = await learn(this, loginAction.getBindInfo(), (answer) => {
      const phone = answer?.read((data) => text('').read(data.phone ?? ''));
      if (phone !== undefined) Object.assign(this, { phone, bindInfoLoaded: true });
    });
    if (answer?.errorCode !== 0) Logger.info(`认证中心:获取手机绑定状态的错误为:${answer?.errorMsg}`);
    this.update();
    return answer;
  }
}

/** Runs the action for whoever has a phone number, and leads others to one first. Ends with what it does. */
export async function withPhone(source: string, action: () => unknown) {
  const gate = registry.find(NotBindWechatController);
  if (gate) await gate.handleCheckHasBindWeChat(action, { source });
  else await action();
}

/** The same for a page, which opens once, and only where the user still waits for it. */
export function openWithPhone(source: string, open: () => unknown) {
  const isHere = here();
  return withPhone(source, () => isHere() && open());
}

function openBinding(source: string) {
  if (fromPageManager.firstPageRouteName !== BINDING) void nav.push(BINDING, { source });
}
