import { settings } from '#/config/settings';
import { GiftModel } from '#/model/gift';
import { nested, record } from '#/model/record';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { encrypt } from '#/utils/encrypt';
import { getNormalGiftLastViewedTime } from '#/utils/prefs/live_room';
import { getRoomActionToken, post, session } from './request';

/** What can be given. */
export class AllGifts extends record({
  /** With a single tap. */
  quick: nested(() => GiftModel),
}) {}

export const giftAction = {
  /** `giftType`: where they are given, 1 in a live room. */
  async getGiftListV2(birthGift: number, giftType: number): Promise<AllGifts | undefined> {
    const answer = await post('/api/gift/list/v2', {
      gift_type: giftType,
      birth_gift: birthGift,
      not_special: 0,
      last_request_time: getNormalGiftLastViewedTime(String(giftType)),
    });
    return answer.read((data) => AllGifts.fromJson(data));
  },

  /** To somebody in a room. Money is spent: the server wants proof that the app has made the request. */
  sendGift({ id: to }: UserInfo, { id: gift_id, giftExpire: gift_expire }: GiftModel, room: RoomInfo) {
    const { roomId: room_id = '', liveId: broadcast_id = '', creatorId: anchor_id } = room;
    const time_check = Dadavav.instance.getServerTimestampInSeconds();
    const own = Dadavav.instance.currentLogonUser?.session ?? '';
    return post('/api/gift/send', {
      session,
      scene_type: 0,
      gift_type: 1,
      anchor_id,
      room_type: 1,
      room_id,
      broadcast_id,
      to_user_id: to,
      gift_id,
      gift_expire,
      time_check,
      md5_str: encrypt.getMd5(own + to + anchor_id + time_check + settings.http.giftSalt),
      gift_source: 0,
      action_token: getRoomActionToken(room_id),
    });
  },
};
