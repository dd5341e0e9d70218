import type { ApiResponse } from '#/api/api_common';
import { intimacyAction } from '#/api/intimacy_action';
import { emiter } from '#/base/events';
import { extend, int, type Json } from '#/base/record';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { readEach } from '#/utils/read_each';

declare module '#/base/events' {
  interface AppEvents {
    /** The score with this user has changed. */
    'intimacy.changed': number;
    /** A level has been reached with this user. */
    'intimacy.risen': number;
  }
}

interface Entry {
  info: IntimacyInfo;
  /** In milliseconds. */
  storedAt: number;
}

/** Seconds after which a record is loaded again. */
const FRESH = 3600;

/** How close the user is to each user of the other gender. */
export class IntimacyManager {
  static readonly instance = new IntimacyManager();

  readonly #known = new Map<number, Entry>();

  putIntimacyWithUserInCache(uid: number, info: IntimacyInfo) {
    if (uid > 0) this.#known.set(uid, { info, storedAt: Date.now() });
  }

  /** Without asking the server. */
  getCachedCurrentIntimacyInfoWithTargetUser(uid: number): IntimacyInfo | undefined {
    return this.#known.get(uid)?.info;
  }

  /** Undefined for two of the same gender, and if the request fails. */
  async queryIntimacyWithUser(uid: number, { forceUpdate = false } = {}): Promise<IntimacyInfo | undefined> {
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    if (!user || user.gender === Dadavav.instance.currentLogonUser?.gender) return;
    const known = this.#known.get(uid);
    if (known && !forceUpdate && Math.trunc((Date.now() - known.storedAt) / 1000) <= FRESH) return known.info;
    const answer = await intimacyAction.doGetIntimacyInfo(user);
    if (!this.#take(answer, (pair) => [Pair.fromJson(pair)])) return;
    return this.#known.get(uid)?.info ?? new IntimacyInfo(); // the server has no record of new pairs
  }

  /** True once their records are known. */
  async batchQueryIntimacyWithUsers(users: readonly UserInfo[]): Promise<boolean> {
    if (!users.length) return false;
    const answer = await intimacyAction.doBatchGetIntimacyInfo(users);
    return this.#take(answer, ({ list }) => readEach(list, Pair));
  }

  #take(answer: ApiResponse | null, read: (data: Json) => readonly Pair[]): boolean {
    const pairs = answer?.read(read);
    for (const pair of pairs ?? [])
      this.putIntimacyWithUserInCache(isMe(pair.maleUid) ? pair.femaleUid : pair.maleUid, pair);
    return !!pairs;
  }

  handleIntimacyLevelUpgrade(uid: number, info: IntimacyInfo) {
    this.putIntimacyWithUserInCache(uid, info);
    emiter.emit('intimacy.risen', uid);
  }

  async handleIntimacyScoreChanged(uid: number, level: number, score: number) {
    const info = this.#known.get(uid)?.info;
    if (info) Object.assign(info, { level, score });
    else await this.queryIntimacyWithUser(uid);
    emiter.emit('intimacy.changed', uid);
  }

  async handleIntimacyLevelUpgradeAnimationPlayed(uid: number) {
    const info = this.#known.get(uid)?.info;
    if (info) info.isPlayAnimate = true;
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    if (user) await intimacyAction.doSetIntimacyLevelAnimationPlayedState(user);
  }

  /** At logout. */
  reset() {
    this.#known.clear();
  }
}

class Pair extends extend(IntimacyInfo, { femaleUid: int(0), maleUid: int(0) }) {}
