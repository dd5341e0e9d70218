import { maidianApi } from '#/api/maidian';
import { post, sid, toastFailure } from '#/api/request';
import { Dadavav } from '#/model/dadavav';
import { DorvZTConfigManager } from './config/remote_config';

/** The tabs of the home page, from left to right. */
const TABS = ['nearby', 'live_dating', 'reward', 'social', 'attention', 'personal'] as const;
export type HomeTab = (typeof TABS)[number];

/** Whether the server may recommend people and rooms by what it knows of the user. */
type PrivacyState = 'open' | 'close';

/** What many pages ask of the home page: which tab is open, and whether people may be recommended. */
export class PrivacyGlobalManager {
  static readonly instance = new PrivacyGlobalManager();

  privacyState: PrivacyState = 'open';
  #tab: HomeTab = 'nearby';

  /** Those that this user has: rewards are for matchmakers, where the configuration wants it. */
  get tabPageList(): readonly HomeTab[] {
    const hasReward = Dadavav.instance.isMatchmaker() && DorvZTConfigManager.instance.rewardCenterEnable;
    return TABS.filter((tab) => tab !== 'reward' || hasReward);
  }

  /** The open tab. It stays so where others come or go; without it, the first one is open. */
  get getCurrentTabPageName(): HomeTab {
    if (!this.tabPageList.includes(this.#tab)) this.#tab = 'nearby';
    return this.#tab;
  }

  setCurrentIndex(index: number) {
    this.#tab = this.tabPageList[index] ?? 'nearby';
  }

  resetCurrentTabIndex() {
    this.#tab = 'nearby';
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
