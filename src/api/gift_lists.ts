import { at, field, isMap, nested, record } from '#/base/record';
import { FacialAnimationModel } from '#/model/facial_animation';
import { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';
import { NewGiftStatusManager } from './new_gifts';
import { get, ownId, post, postRepeated, session, sid, toastFailure, when } from './request';

const giftsUnder = (key: string) =>
  at(
    key,
    field((list) => readEach(list, GiftModel), []),
  );

const bubble = nested(() => GiftBubbleMsgModel);

/** What can be given. A gift that can't be read costs only itself. */
export class AllGifts extends record({
  /** The gift that is given with a single tap. */
  quick: nested(() => GiftModel),
  data: giftsUnder('gift_list'),
  vipGiftList: giftsUnder('vip_gift'),
  scrawlGiftList: giftsUnder('scrawl_gift'),
  /** Undefined if the server's is empty: then the last one stays. */
  bubbleMsg: {
    ...bubble,
    read: (value) => (isMap(value) && Object.keys(value).length ? bubble.read(value) : undefined),
  },
}) {}

/** Gift walls of song requests. Those of rooms stand with their kinds. */
export const GiftWallType = { GiftWalletSongSet: 17, GiftWallTypeChooseSong: 18 };

/** Lists of gifts, and rankings of givers and receivers. */
export const giftLists = {
  /** `giftType`: of the gift wall, 1 in a live room. */
  async getGiftListV2(birthGift: number, giftType: number): Promise<AllGifts | undefined> {
    const last_request_time = NewGiftStatusManager.getLastViewTime(giftType);
    const wanted = { gift_type: giftType, birth_gift: birthGift, not_special: 0, last_request_time };
    const answer = await postRepeated('/api/gift/list/v2', wanted);
    return answer.read((data) => {
      NewGiftStatusManager.updateNewGiftStatus(giftType, data.red_dot_status === 1);
      return AllGifts.fromJson(data);
    });
  },

  async getGiftNobleListV2(): Promise<GiftModel[] | undefined> {
    const answer = await post('/api/gift/list/v2', { gift_type: 10, birth_gift: 0 });
    return answer.read(({ noble_gift }) => readEach(noble_gift, GiftModel));
  },

  /** The user's backpack. It may come with an error code. */
  async getPackList(sceneType: number): Promise<GiftModel[] | undefined> {
    const answer = await post('/api/user/active/pack/list', { sid, type: 1, scene_type: sceneType });
    return answer.readAny(({ gift }) => {
      if (!gift && answer.errorCode !== 0) return;
      const { data, bag_red_dot_status } = isMap(gift) ? gift : {};
      NewGiftStatusManager.bagHasNewGift = bag_red_dot_status === 1;
      return readEach(data, GiftModel);
    });
  },

  /** A user's ranks among the receivers of gifts. */
  doGetGiftRankDetail: (target_uid: number) => post('/api/gift/rank/detail', { target_uid }),

  /** The gifts that a host wishes for. */
  doGetWistList: (uid: number) => post('/api/user/activity/wish/list', { uid }),

  /** The gifts of each wall that cost up to so many diamonds. */
  async getGiftWall(wallIds: readonly number[], giftPrice: number, needTreasure = false) {
    const body = { wall_ids: wallIds, gift_price: giftPrice, need_treasure: needTreasure };
    const answer = await post('/api/gift/get_gift_wall', body);
    return answer.read(({ wall_map: walls }) => {
      const wallOf = (id: number) => readEach(isMap(walls) ? walls[id] : undefined, GiftModel);
      return new Map(wallIds.map((id) => [id, wallOf(id)]));
    });
  },

  async doGetActivityGiftList(active_type: number): Promise<GiftModel[]> {
    const answer = await post('/api/gift/active_gift_list', { session, sid, active_type });
    return answer.readOr([], ({ gift_list }) => readEach(gift_list, GiftModel));
  },

  async doGetGiftDetailList(gift_ids: readonly number[]): Promise<GiftModel[] | undefined> {
    const answer = await post('/api/gift/get/gifts', { gift_ids });
    return answer.read(({ gifts }) => readEach(gifts, GiftModel));
  },

  /** The top givers of a user in this broadcast. */
  doGetUserLiveBillboard: (uid: number, live_id: string, start: number) =>
    post('/api/gift/user/live_billboard', { uid, live_id, start, size: 15 }),

  /** The top receivers of the week. */
  doGetGloryRankList: () => get('/api/gift/weekly/all_receive_rank', { sid }),

  /** Stickers that users on the mic can show over their pictures. A toast says why they can't be had. */
  async doGetEmojiList(): Promise<FacialAnimationModel[] | undefined> {
    const answer = await post('/api/room/get/animation_list', { session, uid: ownId });
    if (answer.errorCode !== 0) toastFailure(answer);
    return answer.read(({ list }) => readEach(list, FacialAnimationModel));
  },

  /** The gifts that a user has received. */
  getReceiveGiftList: (user_id: number) => post('/api/gift/user/list', { user_id, type: 1 }),

  /** A user's top givers: the guards, and the others. */
  async doGetGuardMultiList(user_id: number) {
    const answer = await post('/api/gift/user/guard/list', { user_id });
    const { list, guard } = answer.readOr({}, (data) => data);
    return {
      errorCode: answer.errorCode,
      list: readEach(list, GiftRankUser),
      guard: readEach(guard, GiftRankUser),
    };
  },

  /** Reads the gift for which the user sings, or sets it to `giftId`. */
  fetchOrSetSelectedGiftData: (giftId?: number) =>
    post('/api/play/roomplugin/user/song/list/gift', {
      opt: giftId === undefined ? 2 : 1,
      song_gift: when(giftId !== undefined, { gift_id: giftId }),
    }),
};
