import { sources } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { Controller, registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { masked } from '#/base/mask';
import { nav } from '#/base/navigation';
import { text } from '#/base/record';
import { shared } from '#/base/shared';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { fromPageManager } from '#/utils/from_page_manager';
import { ShowProgressHud } from '#/utils/show_progress_hud';

const BINDING = '/not_bindding_wechat_login';

/** Some actions need a phone number, which users who logged in with WeChat or Apple may lack. The home page registers it. */
export class NotBindWechatController extends Controller {
  /** Masked; empty for none. */
  phone = '';
  bindInfoLoaded = false;

  override onInit() {
    void this.load();
  }

  /** Runs the action, or opens the page to bind a phone number in its place. `source`: the action, for that page. */
  async handleCheckHasBindWeChat(action: () => unknown, { isLogoutTap = false, source = '' } = {}) {
    if (!this.bindInfoLoaded) await ShowProgressHud.during(this.load());
    const isFree = !this.bindInfoLoaded || this.phone !== ''; // also if the server doesn't answer
    Logger.info(`phone binding: source = ${source}, loaded = ${this.bindInfoLoaded}, bound = ${this.phone !== ''}`);
    if (isFree) await action();
    else if (isLogoutTap) await this.handleGoBindPhoneCode();
    else openBinding(source);
  }

  /** A number was bound. */
  handleSetPhoneCode(phone: string) {
    Object.assign(this, { phone: masked(phone), bindInfoLoaded: true });
    this.update();
  }

  /** Before a logout: without a number the account may be lost. */
  async handleGoBindPhoneCode() {
    const content = '为了您的账号安全，需要绑定手机号才能继续';
    const isBinding = await showConfirmDialog({ content, cancelText: '继续退出', confirmText: '去绑定' });
    if (isBinding) openBinding('signout');
    else if (isBinding === false) await sources.logout('logout');
  }

  /** Gives the server's answer. Undefined without a session. */
  readonly load = shared(async () => {
    const answer = await loginAction.getBindInfo();
    const phone = answer?.read((data) => text('').read(data.phone ?? ''));
    if (phone === undefined) Logger.info(`认证中心:获取手机绑定状态的错误为:${answer?.errorMsg}`);
    else Object.assign(this, { phone, bindInfoLoaded: true });
    this.update();
    return answer;
  });
}

/** Runs the action for users with a phone number. Others get the page to bind one. */
export async function withPhone(source: string, action: () => unknown) {
  const gate = registry.find(NotBindWechatController);
  if (gate) await gate.handleCheckHasBindWeChat(action, { source });
  else await action();
}

function openBinding(source: string) {
  if (fromPageManager.firstPageRouteName !== BINDING) void nav.push(BINDING, { source });
}
