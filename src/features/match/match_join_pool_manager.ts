import { matchAction } from '#/api/match_action';
import { registry } from '#/base/controller';
import { StepQueue } from '#/base/observable';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { UserFlag } from '#/model/user_flag';
import { isOnPage } from '#/utils/from_page_manager';
import { getNewUserMatchCount, getUserIsMacthSuccessByTheDay } from '#/utils/prefs/match';
import { MatchController } from './match_controller';

/** Automatic matches that new users without a portrait get. */
const MOST_MATCHES = 3;

type Timer = ReturnType<typeof setInterval>;

/** Puts the user into the pool of people who can be matched at any time, and starts automatic searches. */
class Pool {
  isJoinPool = false;
  isAutoMatching = false;
  #timer?: Timer;
  #isPrompted = false;
  /** Requests to join and to leave are sent in their order. */
  readonly #steps = new StepQueue();

  /** Not while the user is in a room. */
  async joinPool() {
    if (!isOn() || RoomAgent.getLatestJoinRoom()) return;
    await this.#steps.add(async () => {
      const { errorCode } = await matchAction.doJoinPool();
      if (errorCode === 0) this.isJoinPool = true;
    });
  }

  /** Takes the user out of the pool. */
  async popPool() {
    if (!isOn()) return;
    await this.#steps.add(async () => {
      await matchAction.doPopPool();
      this.isJoinPool = false;
    });
  }

  /** At a logout. */
  clean() {
    this.stopAutoMatch();
    return this.popPool();
  }

  /** At the start of the home page: automatic searches, or a banner that asks for a portrait. */
  async startJoinPoolTimer() {
    const user = Dadavav.instance.currentLogonUser;
    if (!isOn() || !user) return;
    const isFaceless = user.defaultPortrait === 1;
    const mayMatch = !isFaceless || (isNew() && getNewUserMatchCount() < MOST_MATCHES);
    if (mayMatch && !getUserIsMacthSuccessByTheDay()) await this.#joinAndMatch();
    else if (isFaceless)
      setTimeout(() => this.#promptForPortrait(), DorvZTConfigManager.instance.autoJoinPoolTime * 1000);
  }

  async #joinAndMatch() {
    await this.joinPool();
    if (this.isJoinPool) this.startAutoMatch();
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

  /** Once in the life of the app. */
  async #promptForPortrait() {
    const { currentLogonUser: me } = Dadavav.instance;
    const isBusy = !!RoomAgent.getLatestJoinRoom() || isOnPage('/match_page', '/match_im_screen');
    if (this.#isPrompted || isBusy || !me || me.isAvatarInReview) return;
    this.#isPrompted = true;
    const { showPortraitBanner } = await import('./portrait_prompts');
    showPortraitBanner();
  }
}

export const MatchJoinPoolManager = new Pool();

const isOn = () => DorvZTConfigManager.instance.showMatch;
const isNew = () => !!((Dadavav.instance.currentLogonUser?.userFlag ?? 0) & UserFlag.newUser);
