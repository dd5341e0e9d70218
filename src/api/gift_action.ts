import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { Group } from '#/model/group';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { encrypt } from '#/utils/encrypt';
import { ApiResponse } from './api_common';
import { giftLists } from './gift_lists';
import { bit, getRoomActionToken, given, joined, ownId, post, session, toastFailure, when } from './request';

export const giftAction = {
  ...giftLists,

  /** Gives a gift to people in a room. */
  sendGiftToUsersInRoom(
    users: readonly UserInfo[],
    { id: gift_id, giftExpire: gift_expire }: GiftModel,
    { type, source }: GiftOrigin,
    room: RoomInfo,
    { isUserOnMic, isReceiverOnMic, sendExtra }: RoomGiftNotes,
  ) {
    if (!users.length) return toNobody('送礼对象错误');
    const to_user_ids = idsOf(users);
    return post('/api/gift/send/tousers', {
      session,
      scene_type: 0,
      gift_type: type,
      gift_id,
      gift_source: source,
      ...placeOf(room),
      to_user_ids,
      gift_expire,
      ...proofOf(to_user_ids, room),
      on_link_flag: bit(isUserOnMic),
      pos: when(isReceiverOnMic, 1),
      send_extra: given(sendExtra),
    });
  },

  /** Gives a lucky gift to people in a room: the server draws what each of them gets. */
  luckyDrawFindGift(
    users: readonly UserInfo[],
    category: string,
    room: RoomInfo,
    { isUserOnMic, isReceiverOnMic, sendExtra }: RoomGiftNotes,
  ) {
    if (!users.length) return toNobody('送礼参数错误');
    return post('/api/user/active/turntable', {
      session,
      scene_type: 0,
      live_id: room.liveId ?? '',
      ...placeOf(room),
      category: category || 'treasurebox',
      to_user_ids: idsOf(users),
      action_token: getRoomActionToken(room.roomId),
      on_link_flag: bit(isUserOnMic),
      pos: when(isReceiverOnMic, 1),
      send_extra: given(sendExtra),
    });
  },

  /** Gives a gift in a private chat, or to a member of a group in its chat. */
  sendGiftInChat(
    { id: to_user_id }: UserInfo,
    { id: gift_id, giftExpire: gift_expire }: GiftModel,
    { type, source }: GiftOrigin,
    group?: Group,
  ) {
    return post('/api/gift/send', {
      session,
      gift_type: type,
      anchor_id: 0,
      ...chatOf(group),
      to_user_id,
      gift_id,
      gift_expire,
      ...proofOf(to_user_id),
      gift_source: source,
    });
  },

  /** Gives a lucky gift there. */
  luckyDrawInChat(
    { id }: UserInfo,
    category: string,
    group: Group | undefined,
    { isUserOnMic, isReceiverOnMic }: RoomGiftNotes,
  ) {
    return post('/api/user/active/turntable', {
      session,
      ...chatOf(group),
      category: category || 'treasurebox',
      to_user_ids: String(id),
      action_token: '',
      on_link_flag: bit(isUserOnMic),
      pos: when(isReceiverOnMic, 1),
    });
  },

  /** Gives a drawing, as a number of gifts of each kind. */
  sendScrawlGiftToUserInRoom(
    users: readonly UserInfo[],
    gift_list: readonly { gift_id: number; gift_num: number }[],
    room: RoomInfo,
    { isUserOnMic, isReceiverOnMic, sendExtra }: RoomGiftNotes,
  ) {
    if (!users.length) return toNobody('送礼对象错误');
    const to_user_ids = idsOf(users);
    const { room_type: _, ...place } = placeOf(room);
    return post('/api/gift/send/scrawl_gift', {
      session,
      scene_type: 0,
      ...place,
      to_user_ids,
      gift_list,
      ...proofOf(to_user_ids, room),
      pos: when(isReceiverOnMic, 1),
      on_link_flag: bit(isUserOnMic),
      send_extra: given(sendExtra),
    });
  },

  /** Throws a die. The server tells the result to all in the room, including this user. */
  async doGetPlayDiceResult(id: number, animation_index: number, { roomId = '', liveId = '' }: RoomInfo) {
    const about = { room_id: roomId, animation_index, live_id: liveId, id };
    const answer = await post('/api/room/play', { ...about, session, uid: ownId });
    if (answer.errorCode !== 0) toastFailure(answer);
  },

  /** Gives the quick gift to one person in a room. */
  sendGift({ id: to_user_id }: UserInfo, { id: gift_id, giftExpire: gift_expire }: GiftModel, room: RoomInfo) {
    return post('/api/gift/send', {
      session,
      scene_type: 0,
      gift_type: 1,
      ...placeOf(room),
      to_user_id,
      gift_id,
      gift_expire,
      ...proofOf(to_user_id, room),
      gift_source: 0,
    });
  },
};

/** The server's "gift_type" and "gift_source": the kind of gift, and whether it comes out of the backpack. */
export interface GiftOrigin {
  type: number;
  source: number;
}

/** `isReceiverOnMic`: of the first receiver. */
export interface RoomGiftNotes {
  isUserOnMic: boolean;
  isReceiverOnMic: boolean;
  /** The song request that the gift pays for, as JSON. */
  sendExtra?: string;
}

const idsOf = (users: readonly UserInfo[]) => joined(users.map(({ id }) => id));
const toNobody = async (text: string) => new ApiResponse<Json>(-1, text, {}, {}, false);

const placeOf = ({ roomId = '', liveId = '', creatorId }: RoomInfo) => ({
  room_type: 1,
  room_id: roomId,
  anchor_id: creatorId,
  broadcast_id: liveId,
});

const chatOf = (group: Group | undefined) =>
  group ? { scene_type: 3, group_owner_id: group.owner?.uid ?? 0, group_id: group.gid ?? 0 } : { scene_type: 4 };

/** Requests that spend money are signed. */
function proofOf(receivers: string | number, { roomId = '', creatorId = 0 }: Partial<RoomInfo> = {}) {
  const time_check = Dadavav.instance.getServerTimestampInSeconds();
  const own = Dadavav.instance.currentLogonUser?.session ?? '';
  const md5_str = encrypt.getMd5(`${own}${receivers}${creatorId}${time_check}${settings.http.giftSalt}`);
  return { time_check, md5_str, action_token: getRoomActionToken(roomId) };
}
