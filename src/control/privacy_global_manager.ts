import { maidianApi } from '#/api/maidian';
import { post, sid, toastFailure } from '#/api/request';
import { Dadavav } from '#/utils/dadavav';
import { DorvZTConfigManager } from './config/remote_config';

/** Whether the server may recommend people and rooms by what it knows of the user. */
export type PrivacyState = 'open' | 'close';

/** The tabs of the home page. */
export type HomeTab = 'nearby' | 'live_dating' | 'reward' | 'social' | 'attention' | 'personal';

/** What many pages ask of the home page: which tab is open, and whether people may be recommended. */
export class PrivacyGlobalManager {
  static readonly instance = new PrivacyGlobalManager();

  privacyState: PrivacyState = 'open';
  #index = 0;

  /** In the order of the bottom bar. Matchmakers have one more, where the configuration wants it. */
  get tabPageList(): readonly HomeTab[] {
    const hasReward = Dadavav.instance.isMatchmaker() && DorvZTConfigManager.instance.rewardCenterEnable;
    return ['nearby', 'live_dating', ...(hasReward ? ['reward' as const] : []), 'social', 'attention', 'personal'];
  }

  /** The first one where the open tab is gone. */
  get currentIndex(): number {
    if (!this.tabPageList[this.#index]) this.#index = 0;
    return this.#index;
  }

  get getCurrentTabPageName(): HomeTab {
    return this.tabPageList[this.currentIndex] ?? 'nearby';
  }

  setCurrentIndex(index: number) {
    this.#index = index;
  }

  resetCurrentTabIndex() {
    this.#index = 0;
  }

  /** Lets the server recommend, or not. True once it agrees; otherwise the user has been told why not. */
  async openPrivacy(open: boolean): Promise<boolean> {
    if (!Dadavav.instance.currentLogonUser) return false;
    const answer = await post('/api/user/profile/set_config', { sid, close_personal_rec: open ? 0 : 1 });
    if (answer.errorCode !== 0) {
      toastFailure(answer);
      return false;
    }
    this.privacyState = open ? 'open' : 'close';
    maidianApi.upload('private_setting_recommendation', 'click', { status: open ? 'on' : 'off' });
    return true;
  }
}
