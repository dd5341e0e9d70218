import { at, field, isMap, nested, record } from '#/base/record';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { encrypt } from '#/utils/encrypt';
import { readEach } from '#/utils/read_each';
import { NewGiftStatusManager } from './new_gifts';
import { bit, getRoomActionToken, joined, post, session, sid, when } from './request';

const gifts = (key: string) =>
  at(
    key,
    field((list) => readEach(list, GiftModel), []),
  );

/** What can be given. A gift that can't be read costs only itself. */
export class AllGifts extends record({
  /** With a single tap. */
  quick: nested(() => GiftModel),
  data: gifts('gift_list'),
  vipGiftList: gifts('vip_gift'),
  scrawlGiftList: gifts('scrawl_gift'),
  bubbleMsg: nested(() => GiftBubbleMsgModel),
}) {}

export const giftAction = {
  /** `giftType`: of the gift wall, 1 in a live room. */
  async getGiftListV2(birthGift: number, giftType: number): Promise<AllGifts | undefined> {
    const answer = await post('/api/gift/list/v2', {
      gift_type: giftType,
      birth_gift: birthGift,
      not_special: 0,
      last_request_time: NewGiftStatusManager.getLastViewTime(giftType),
    });
    return answer.read((data) => {
      NewGiftStatusManager.updateNewGiftStatus(giftType, data.red_dot_status === 1);
      return AllGifts.fromJson(data);
    });
  },

  async getGiftNobleListV2(): Promise<GiftModel[] | undefined> {
    const answer = await post('/api/gift/list/v2', { gift_type: 10, birth_gift: 0 });
    return answer.read(({ noble_gift }) => readEach(noble_gift, GiftModel));
  },

  /** What the user holds already. */
  async getPackList(sceneType: number): Promise<GiftModel[] | undefined> {
    const answer = await post('/api/user/active/pack/list', { sid, type: 1, scene_type: sceneType });
    return answer.readAny(({ gift }) => {
      const { data, bag_red_dot_status } = isMap(gift) ? gift : {};
      NewGiftStatusManager.bagHasNewGift = bag_red_dot_status === 1;
      return readEach(data, GiftModel);
    });
  },

  /** Somebody's places on the lists of those who get the most gifts. */
  doGetGiftRankDetail: (target_uid: number) => post('/api/gift/rank/detail', { target_uid }),

  /** The gifts that a host wishes for. */
  doGetWistList: (uid: number) => post('/api/user/activity/wish/list', { uid }),

  /** To several people in a room, or to nobody. `onMic`: whether the user is on it, and the first of them. */
  sendGiftToUsersInRoom(
    users: readonly UserInfo[],
    { id: gift_id, giftExpire }: GiftModel,
    room: RoomInfo,
    onMic: { isUser: boolean; isReceiver: boolean },
  ) {
    const to_user_ids = joined(users.map(({ id }) => id));
    return post('/api/gift/send/tousers', {
      session,
      scene_type: 0,
      gift_type: 1,
      gift_id,
      gift_source: 0,
      ...placeOf(room),
      to_user_ids,
      gift_expire: giftExpire ?? 0,
      ...proofOf(to_user_ids, room),
      on_link_flag: bit(onMic.isUser),
      pos: when(onMic.isReceiver, 1),
    });
  },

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

const placeOf = ({ roomId = '', liveId = '', creatorId }: RoomInfo) => ({
  room_type: 1,
  room_id: roomId,
  anchor_id: creatorId,
  broadcast_id: liveId,
});

/** Money is spent: the server wants to see that the app has made the request. */
function proofOf(receivers: string | number, { roomId = '', creatorId }: RoomInfo) {
  const time_check = Dadavav.instance.getServerTimestampInSeconds();
  const own = Dadavav.instance.currentLogonUser?.session ?? '';
  const md5_str = encrypt.getMd5(`${own}${receivers}${creatorId}${time_check}${settings.http.giftSalt}`);
  return { time_check, md5_str, action_token: getRoomActionToken(roomId) };
}
