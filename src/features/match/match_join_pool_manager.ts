import { matchAction } from '#/api/match_action';
import { repeated } from '#/api/request';
import { registry } from '#/base/controller';
import { StepQueue } from '#/base/observable';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilDone } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { isOnPage } from '#/utils/from_page_manager';
import { getNewUserMatchCount, getUserIsMacthSuccessByTheDay } from '#/utils/prefs/match';
import { MatchController } from './match_controller';

/** How many times the app looks by itself for a match for new users without a portrait. */
const MOST_MATCHES = 3;

type Timer = ReturnType<typeof setInterval>;

/** Puts the user into the pool of people who can be matched at any time, and starts automatic searches. */
class Pool {
  isJoinPool = false;
  isAutoMatching = false;
  #leavings = 0;
  #timer?: Timer;
  #isPrompted = false;
  /** Requests to join and to leave are sent in their order. */
  readonly #steps = new StepQueue();

  /** Not while the user is in a room. Resolves after the first try; without an answer, others follow. */
  async joinPool() {
    const user = Dadavav.instance.currentLogonUser;
    const leavings = this.#leavings;
    const isWanted = () => leavings === this.#leavings && !!user && Dadavav.instance.isStill(user);
    const join = async () => {
      if (!isOn() || !isWanted() || RoomAgent.getLatestJoinRoom()) return true;
      const { errorCode, isUnknown } = await matchAction.doJoinPool();
      if (errorCode === 0 && isWanted()) this.isJoinPool = true;
      return !isUnknown;
    };
    await new Promise<void>((tried) => {
      void untilDone(thisLogin(), () => this.#steps.add(join).finally(tried));
    });
  }

  async popPool() {
    if (!isOn()) return;
    this.#leavings++;
    this.isJoinPool = false;
    await this.#steps.add(async () => {
      this.isJoinPool = false;
      await repeated(matchAction.doPopPool);
    });
  }

  /** At a logout. */
  clean() {
    this.stopAutoMatch();
    return this.popPool();
  }

  /** A new day brings new searches. */
  async beginDay() {
    this.stopAutoMatch();
    await registry.find(MatchController)?.renewMatchCount();
    await this.startJoinPoolTimer();
  }

  /** Decides at the start of the home page what becomes of the user. */
  async startJoinPoolTimer() {
    const user = Dadavav.instance.currentLogonUser;
    if (!isOn() || !user) return;
    const isMatchedToday = getUserIsMacthSuccessByTheDay();
    if (user.defaultPortrait !== 1) {
      if (!isMatchedToday) await this.#joinAndMatch();
    } else if (isNew() && !isMatchedToday && getNewUserMatchCount() < MOST_MATCHES) await this.#joinAndMatch();
    else setTimeout(() => this.#promptForPortrait(user), DorvZTConfigManager.instance.autoJoinPoolTime * 1000);
  }

  async #joinAndMatch() {
    await this.joinPool();
    this.startAutoMatch();
  }

  startAutoMatch() {
    if (!isOn() || this.isAutoMatching) return;
    this.isAutoMatching = true;
    const { autoMatchTime, newUserAutoMatchTime } = DorvZTConfigManager.instance;
    this.#timer = setInterval(() => this.#match(), (isNew() ? newUserAutoMatchTime : autoMatchTime) * 1000);
  }

  stopAutoMatch() {
    clearInterval(this.#timer);
    this.isAutoMatching = false;
  }

  #match() {
    const matches = registry.find(MatchController);
    if (matches?.times === 0 || getUserIsMacthSuccessByTheDay()) return clearInterval(this.#timer);
    if (this.isJoinPool && !RoomAgent.getLatestJoinRoom()) void matches?.startMatch();
  }

  /** Once in the life of the app. He may have logged out meanwhile, or have a portrait by now. */
  async #promptForPortrait(user: UserInfo) {
    const { currentLogonUser: me } = Dadavav.instance;
    const isBusy = !!RoomAgent.getLatestJoinRoom() || isOnPage('/match_page', '/match_im_screen');
    if (this.#isPrompted || isBusy || !Dadavav.instance.isStill(user)) return;
    if (me?.defaultPortrait !== 1 || me.isAvatarInReview) return;
    this.#isPrompted = true;
    const { showPortraitBanner } = await import('./portrait_prompts');
    showPortraitBanner();
  }
}

export const MatchJoinPoolManager = new Pool();

const isOn = () => DorvZTConfigManager.instance.showMatch;
const isNew = () => !!((Dadavav.instance.currentLogonUser?.userFlag ?? 0) & UserFlag.newUser);
