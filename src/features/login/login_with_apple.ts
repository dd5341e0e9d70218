import type { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { Controller, registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { KeyChainManager } from '#/plugins/key_chain/key_chain_manager';
import { SignInApp } from '#/plugins/sign_in_app/sign_in_app';
import { showToastWidget } from '#/utils/toast/toast_util';
import { performed } from './performed';

/** Goes on with what the server says to a login with Apple. */
export interface AppleLoginStateLister {
  appleDidLogin(answer: ApiResponse): void;
}

/** Sign in with Apple on behalf of a page. */
export class LoginWithAppleController extends Controller {
  appleLoginAvailable = false;
  stateListener: AppleLoginStateLister | undefined;

  /** The page that came last hears the answers. */
  static getInstance(listener: AppleLoginStateLister): LoginWithAppleController {
    const controller = registry.put(new LoginWithAppleController());
    controller.stateListener = listener;
    return controller;
  }

  /** A page that goes takes along only a controller that is still its own. */
  static release(listener: AppleLoginStateLister) {
    if (registry.find(LoginWithAppleController)?.stateListener === listener) registry.delete(LoginWithAppleController);
  }

  override onInit() {
    void this.#check();
  }

  async #check() {
    this.appleLoginAvailable = await SignInApp.signInAppIsAvailable().catch(() => false);
    this.update();
  }

  async loginByApple() {
    await this.#check();
    if (!this.appleLoginAvailable) return showToastWidget('系统版本不支持apple登录');
    const result = await SignInApp.signInApp({
      requestedOperation: 'login',
      requestedScopes: ['email', 'full_name'],
    });
    if (result.status === 'cancelled') return showToastWidget('取消登录');
    if (result.status === 'error') return showToastWidget(`Sign in failed: ${result.localizedFailureReason ?? ''}`);
    const code = String.fromCharCode(...result.credential.authorizationCode);
    if (!code) return showToastWidget('登录失败,请重试!');
    const answer = await performed(appleLogin(code));
    this.stateListener?.appleDidLogin(answer);
  }
}

async function appleLogin(code: string) {
  const vendorId = () => KeyChainManager.idfv().catch((error) => void Logger.error(`idfv failed with ${error}`));
  const devi = Fetcher.devi || (await vendorId()) || '';
  const about = { smid: Fetcher.smid, devi, cv: Dadavav.instance.cv };
  return loginAction.loginWithApple({ code, td_blackbox: '' }, about);
}
