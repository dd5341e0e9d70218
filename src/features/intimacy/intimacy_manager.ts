import type { ApiResponse } from '#/api/api_common';
import { intimacyAction } from '#/api/intimacy_action';
import { change, learn } from '#/base/learn';
import { extend, int, type Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav, isMe } from '#/model/dadavav';
import type { IntimacyLevelModel } from '#/model/level';
import type { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { attempt } from '#/utils/attempt';
import { readEach } from '#/utils/read_each';

/** What a view wants to hear of the user's intimacy with somebody. */
export interface IntimacyListener {
  onIntimacyScoreChanged?(level: number, score: number): unknown;
  /** A level has been reached. Whoever shows it calls `handleIntimacyLevelUpgradeAnimationPlayed`. */
  onIntimacyUpgradeAnimation?(uid: number, level: IntimacyLevelModel | undefined): unknown;
  /** Follows on `handleIntimacyUpgradeAnimationCompleted`. */
  onIntimacyUpgradeAnimationCompleted?(level: number, score: number): unknown;
  /** Each second while a reward waits for the next level; a last time with less than 0 seconds. */
  onIntimacyRewardExpireTick?(next: IntimacyLevelModel, seconds: number): unknown;
}

interface Entry {
  info: IntimacyInfo;
  /** In milliseconds. */
  storedAt: number;
}

/** Seconds for which a record does. */
const FRESH = 3600;
/** Milliseconds without questions about somebody after one that wasn't answered. */
const PAUSE = 60_000;

/** How close the user is to each of the other gender. */
export class IntimacyManager {
  static readonly instance = new IntimacyManager();

  readonly #known = new Map<number, Entry>();
  readonly #listeners = new Map<number, Set<IntimacyListener>>();
  #timer: ReturnType<typeof setInterval> | undefined;
  #isTicking = false;
  /** Until when nobody is asked about them again. */
  readonly #pauses = new Map<number, number>();
  /** By user, the level whose animation has played here: the server may not know that yet, or never hear of it. */
  readonly #played = new Map<number, number>();
  /** By user, when the reward ended of whose end everybody has heard; 0 where none waits. */
  readonly #ended = new Map<number, number>();

  /** The result takes the listener off again. */
  register(uid: number, listener: IntimacyListener): () => void {
    const listeners = this.#listeners.get(uid) ?? new Set();
    this.#listeners.set(uid, listeners.add(listener));
    if (listener.onIntimacyRewardExpireTick) {
      this.#ended.delete(uid);
      void this.#tick();
      this.#timer ??= setInterval(() => void this.#tick(), 1000);
    }
    return () => {
      listeners.delete(listener);
      if (!listeners.size && this.#listeners.get(uid) === listeners) this.#listeners.delete(uid);
      if (!this.#awaitingReward().length) this.#stop();
    };
  }

  putIntimacyWithUserInCache(uid: number, info: IntimacyInfo) {
    if (uid > 0) change(this, () => this.#keep(uid, info));
  }

  #keep(uid: number, info: IntimacyInfo) {
    this.#forgetHigher(uid, info.level);
    if (this.#played.get(uid) === info.level) info.isPlayAnimate = true;
    this.#known.set(uid, { info, storedAt: Date.now() });
  }

  /** A level that has faded can be reached once more. */
  #forgetHigher(uid: number, level: number) {
    if (level < (this.#played.get(uid) ?? 0)) this.#played.delete(uid);
  }

  /** Without asking the server. */
  getCachedCurrentIntimacyInfoWithTargetUser(uid: number): IntimacyInfo | undefined {
    return this.#known.get(uid)?.info;
  }

  /** Nothing for two of the same gender, and where the server doesn't tell it. */
  async queryIntimacyWithUser(uid: number, { forceUpdate = false } = {}): Promise<IntimacyInfo | undefined> {
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    if (!user || user.gender === Dadavav.instance.currentLogonUser?.gender) return;
    const known = this.#known.get(uid);
    if (known && !forceUpdate && Math.trunc((Date.now() - known.storedAt) / 1000) <= FRESH) return known.info;
    const told = await this.#learn(intimacyAction.doGetIntimacyInfo(user), (pair) => [Pair.fromJson(pair)]);
    return told && (this.#known.get(uid)?.info ?? new IntimacyInfo()); // of new pairs the server has no record yet
  }

  /** True once their records are known. */
  async batchQueryIntimacyWithUsers(users: readonly UserInfo[]): Promise<boolean> {
    if (!users.length) return false;
    return !!(await this.#learn(intimacyAction.doBatchGetIntimacyInfo(users), ({ list }) => readEach(list, Pair)));
  }

  /** Keeps the server's record of each pair for the one who isn't the user. */
  #learn(coming: Promise<ApiResponse | null>, read: (data: Json) => readonly Pair[]) {
    return learn(
      this,
      coming.then((answer) => answer?.read(read)),
      (pairs = []) => {
        for (const pair of pairs) {
          const other = isMe(pair.maleUid) ? pair.femaleUid : pair.maleUid;
          if (other > 0) this.#keep(other, pair);
        }
      },
    );
  }

  /** The server says that a level has been reached. */
  handleIntimacyLevelUpgrade(uid: number, info: IntimacyInfo) {
    if (uid <= 0) return;
    this.putIntimacyWithUserInCache(uid, info);
    if (!info.isPlayAnimate && info.level > 0)
      this.#tell(uid, (listener) => listener.onIntimacyUpgradeAnimation?.(uid, entryOf(info.level)));
    if (info.rewardExpireAt > 0) void this.#tick();
  }

  async handleIntimacyScoreChanged(uid: number, level: number, score: number) {
    change(this, () => {
      this.#forgetHigher(uid, level);
      const known = this.#known.get(uid)?.info;
      if (known) Object.assign(known, { level, score });
    });
    const info = this.#known.get(uid)?.info ?? (await this.queryIntimacyWithUser(uid));
    if (info) this.#tell(uid, (listener) => listener.onIntimacyScoreChanged?.(info.level, info.score));
  }

  /** Shows a level that was reached while nobody looked. False where there is none to show, or nobody to show it. */
  resumeTriggerAllValidListener(uid: number): boolean {
    const info = this.#known.get(uid)?.info;
    const level = entryOf(info?.level);
    const isShown = [...(this.#listeners.get(uid) ?? [])].some((listener) => listener.onIntimacyUpgradeAnimation);
    if (!isShown || !level || info?.isPlayAnimate) return false;
    this.#tell(uid, (listener) => listener.onIntimacyUpgradeAnimation?.(uid, level));
    return true;
  }

  async handleIntimacyLevelUpgradeAnimationPlayed(uid: number) {
    const info = this.#known.get(uid)?.info;
    if (info)
      change(this, () => {
        info.isPlayAnimate = true;
        this.#played.set(uid, info.level);
      });
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    if (user) await intimacyAction.doSetIntimacyLevelAnimationPlayedState(user);
  }

  async handleIntimacyUpgradeAnimationCompleted(uid: number) {
    const info = uid > 0 && this.#listeners.has(uid) ? await this.queryIntimacyWithUser(uid) : undefined;
    if (info) this.#tell(uid, (listener) => listener.onIntimacyUpgradeAnimationCompleted?.(info.level, info.score));
  }

  /** The next user's begins anew. Views take themselves off. */
  reset() {
    this.#known.clear();
    this.#pauses.clear();
    this.#ended.clear();
    this.#played.clear();
    this.#stop();
  }

  #tell(uid: number, tell: (listener: IntimacyListener) => unknown) {
    for (const listener of [...(this.#listeners.get(uid) ?? [])]) void attempt('intimacy', () => tell(listener));
  }

  #awaitingReward(): number[] {
    const isAwaited = (listeners: Set<IntimacyListener>) =>
      [...listeners].some((listener) => listener.onIntimacyRewardExpireTick);
    return [...this.#listeners].flatMap(([uid, listeners]) => (isAwaited(listeners) ? uid : []));
  }

  #stop() {
    clearInterval(this.#timer);
    this.#timer = undefined;
  }

  async #tick() {
    if (this.#isTicking) return;
    this.#isTicking = true;
    for (const uid of this.#awaitingReward()) await attempt('intimacy reward', () => this.#countDown(uid));
    this.#isTicking = false;
  }

  async #countDown(uid: number) {
    if (Date.now() < (this.#pauses.get(uid) ?? 0)) return;
    const info = await this.queryIntimacyWithUser(uid);
    if (!info) return void this.#pauses.set(uid, Date.now() + PAUSE);
    const { rewardExpireAt } = info;
    const next = entryAfter(info);
    if (!next || this.#ended.get(uid) === rewardExpireAt) return;
    const seconds = rewardExpireAt - Dadavav.instance.getServerTimestampInSeconds();
    if (seconds < 0) this.#ended.set(uid, rewardExpireAt);
    else this.#ended.delete(uid);
    this.#tell(uid, (listener) => listener.onIntimacyRewardExpireTick?.(next, seconds));
  }
}

class Pair extends extend(IntimacyInfo, { femaleUid: int(0), maleUid: int(0) }) {}

/** Levels count from 1; on 0 there is none yet. */
const entryOf = (level = 0): IntimacyLevelModel | undefined =>
  DorvZTConfigManager.instance.intimacyLevelList[level - 1];

const entryAfter = (info: IntimacyInfo | undefined) => info && entryOf(info.level + 1);
