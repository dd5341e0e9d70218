import type { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { KeyChainManager } from '#/plugins/key_chain/key_chain_manager';
import { SignInApp } from '#/plugins/sign_in_app/sign_in_app';
import { showToastWidget } from '#/utils/toast/toast_util';
import { announceLogin } from './announce_login';

/** Sign in with Apple, for the page that offers it. */
export class LoginWithAppleController extends Controller {
  appleLoginAvailable = false;

  override onInit() {
    void this.#check();
  }

  async #check() {
    this.appleLoginAvailable = await SignInApp.signInAppIsAvailable().catch(() => false);
    this.update();
  }

  /** The server's answer. Without one, the user has read why. */
  async loginByApple(): Promise<ApiResponse | undefined> {
    await this.#check();
    if (!this.appleLoginAvailable) return void showToastWidget('系统版本不支持apple登录');
    const result = await SignInApp.signInApp({
      requestedOperation: 'login',
      requestedScopes: ['email', 'full_name'],
    });
    if (result.status === 'cancelled') return void showToastWidget('取消登录');
    if (result.status === 'error')
      return void showToastWidget(`Sign in failed: ${result.localizedFailureReason ?? ''}`);
    const code = String.fromCharCode(...result.credential.authorizationCode);
    if (!code) return void showToastWidget('登录失败,请重试!');
    return announceLogin(appleLogin(code));
  }
}

async function appleLogin(code: string) {
  const vendorId = () => KeyChainManager.idfv().catch((error) => void Logger.error(`idfv failed with ${error}`));
  const devi = Fetcher.devi || (await vendorId()) || '';
  const about = { smid: Fetcher.smid, devi, cv: Dadavav.instance.cv };
  return loginAction.loginWithApple({ code, td_blackbox: '' }, about);
}
