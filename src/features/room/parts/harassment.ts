import type { ApiResponse } from '#/api/api_common';
import type { Harassment } from '#/api/room/moderation';
import { roomAction } from '#/api/room_action';
import { isMap, type Json } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { RoomHarassmentUserInfo } from '#/model/room_session';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { RoomFeature } from '../room_feature';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const blackList = UserBlackListCacheManager.instance;

/**
 * Who is muted in the room or kicked out of it, and whom the user has blocked. Changes that on the server; telling the user
 * and the room is up to `RoomModeration`.
 */
export class RoomHarassmentController extends RoomFeature {
  /** The last known state of each user, which may have expired. */
  readonly banUserCache = new Map<number, RoomHarassmentUserInfo>();
  readonly kickOutUserCache = new Map<number, RoomHarassmentUserInfo>();
  readonly #caches = { mute: this.banUserCache, kick: this.kickOutUserCache };

  readonly banUsers = this.#list('mute');
  readonly kickOutUsers = this.#list('kick');
  readonly blackListUsers = this.own(new HarassmentList((lastId) => blackList.loadPage(lastId)));

  #list(type: Harassment) {
    const ask = (lastId: number) => roomAction.doGetRoomHarassmentList(this.#roomId, type, lastId);
    return this.own(new HarassmentList(ask, this.#caches[type]));
  }

  get #roomId() {
    return this.roomInfo.roomId ?? '';
  }

  // The state of a user.

  /** Loads both states. In chat rooms others can change them, too, so they are always loaded anew. */
  async doQueryUserHarassmentState(user: UserInfo): Promise<boolean> {
    const isKnown = this.banUserCache.has(user.id) && this.kickOutUserCache.has(user.id);
    return (isKnown && !this.kind.isKaraoke) || this.#learn(user, ['mute', 'kick']);
  }

  async queryUserBanState(user: UserInfo): Promise<RoomHarassmentUserInfo | undefined> {
    if (!this.banUserCache.has(user.id)) await this.#learn(user, ['mute']);
    return this.banUserCache.get(user.id);
  }

  async #learn(user: UserInfo, types: readonly Harassment[]): Promise<boolean> {
    const answer = await roomAction.doGetHarassmentState(this.#roomId, user.id, types);
    const isTold = answer?.read(({ state }) => {
      for (const type of types) this.#note(user, type, isMap(state) ? state[type] : undefined);
      return true;
    });
    return !!isTold;
  }

  #note({ id, nick, portrait }: UserInfo, type: Harassment, term: unknown) {
    const entry = { ...(isMap(term) && term), id, nick, portrait };
    this.#caches[type].set(id, RoomHarassmentUserInfo.fromJson(entry));
  }

  // Keeping order.

  async addUserToBanList(user: UserInfo, minutes: number): Promise<ApiResponse> {
    const answer = await roomAction.doChatForbid(this.#roomId, user.id, minutes);
    if (answer.errorCode === 0) this.#note(user, 'mute', termFromNow(minutes * MINUTE));
    return answer;
  }

  async removeUserFromBanList({ id }: { id: number }): Promise<ApiResponse> {
    const answer = await roomAction.doChatRollback(this.#roomId, id);
    if (answer.errorCode === 0) this.#forget(id, this.banUserCache, this.banUsers);
    return answer;
  }

  async addUserToKickOutList(user: UserInfo, hours: number): Promise<ApiResponse> {
    const answer = await this.#kickOut(user.id, hours);
    if (answer.errorCode === 0) this.#note(user, 'kick', termFromNow(hours * HOUR));
    return answer;
  }

  #kickOut(uid: number, hours: number): Promise<ApiResponse> {
    const { liveId = '', creatorId, gameType = '' } = this.roomInfo;
    const { hasAuction, isKaraoke } = this.kind;
    if (!hasAuction && !isKaraoke) return roomAction.doKickUser(this.#roomId, uid, liveId, hours);
    const [room, game] = isKaraoke ? [1, gameType] : [0, 'auction'];
    return roomAction.doPlayRoomKickUser(creatorId, this.#roomId, uid, liveId, room, game, hours);
  }

  async removeUserFromKickOutList({ id }: { id: number }): Promise<ApiResponse> {
    const answer = await roomAction.doHarassmentOperation(this.#roomId, id);
    if (answer.errorCode === 0) this.#forget(id, this.kickOutUserCache, this.kickOutUsers);
    return answer;
  }

  #forget(uid: number, cache: Map<number, unknown>, list: HarassmentList) {
    cache.delete(uid);
    list.drop(uid);
  }

  addUserToBlackList(uid: number, options: { targetUserIsNobleKing: boolean }) {
    return blackList.addUserToBlackList(uid, options);
  }

  async removeUserFromBlackList(uid: number) {
    const isDone = await blackList.removeUserFromBlackList(uid);
    if (isDone) this.blackListUsers.drop(uid);
    return isDone;
  }
}

/** In the server's form. */
const termFromNow = (seconds: number): Json => ({
  duration: seconds,
  end_time: Dadavav.instance.getServerTimestampInSeconds() + seconds,
});

class HarassmentList extends PagedRows<RoomHarassmentUserInfo> {
  protected override readonly waits = true;

  constructor(
    readonly ask: (lastId: number) => Promise<ApiResponse>,
    readonly cache?: Map<number, RoomHarassmentUserInfo>,
  ) {
    super();
  }

  protected override async load(lastId = 0) {
    const answer = await this.ask(lastId);
    const page = answer.read(({ list, last_id, has_more }) => ({
      items: readEach(list, RoomHarassmentUserInfo),
      next: has_more === 1 ? Number(last_id ?? 0) : undefined,
    }));
    for (const entry of page?.items ?? []) this.cache?.set(entry.id, entry);
    return page ?? answer;
  }
}
