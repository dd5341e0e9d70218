import { isMap, type Json } from '#/base/record';
import { GiftModel } from '#/model/gift';
import { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import { readEach } from '#/utils/read_each';
import { entriesOf, ztAction } from './dorv_zt_action';
import { get, post, sid, toastFailure } from './request';

const KEY = 'live_room_guide_config';
/** Suggested gifts: for a host, and for the woman on the mic. */
const [FOR_HOST, FOR_WOMAN] = [1, 2];

/** What the viewers of rooms are prompted to do. */
export const guideAction = {
  /** Undefined if the guides are switched off or didn't load. */
  async queryLiveRoomGuideConfig(): Promise<LiveRoomGuideConfigData | undefined> {
    const answer = await ztAction.doGetDynConfigByKey(KEY);
    const entry = entriesOf(answer).findLast(({ key, onoff }) => key === KEY && onoff === 1);
    const guide = entry && answer.read(() => LiveRoomGuideConfigData.fromJson(settingsIn(entry)));
    if (!guide) return;
    const [otherGifts, guideGifts] = await Promise.all([FOR_HOST, FOR_WOMAN].map(guideAction.getGifts));
    return Object.assign(guide, { otherGifts, guideGifts });
  },

  async getGifts(type: number): Promise<GiftModel[]> {
    const answer = await post<unknown[]>('/api/room/live_steer/gift_list', undefined, { sid, type });
    if (answer.errorCode !== 0) toastFailure(answer);
    return readEach(answer.data, GiftModel);
  },

  /** The gift bag of a first payment. `random`: 1 for another one than `bagId`. */
  fetchFirstPayGiftData: (bagId: number, random: 0 | 1) =>
    get('/api/user/activity/first_charge/giftbag', { sid, bag_id: bagId, random }),

  /** Orders the gift bag of a first payment, to be paid with WeChat. */
  createFirstPayGiftPayInfo: (bagId: number) =>
    post('/api/user/activity/first_charge/create_order', { bag_id: bagId, manner: 'weixin' }),
};

const settingsIn = ({ live_room_guide: guide }: Json): Json => (isMap(guide) ? guide : {});
