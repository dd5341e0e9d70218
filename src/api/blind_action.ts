import type { Json } from '#/base/record';
import { sources } from './fetcher';
import { announce, filled, get, ownId, post } from './request';

declare module '#/base/events' {
  interface AppEvents {
    /** A task is done, and its reward waits. */
    refresh_task_center_tasks: undefined;
  }
}

const PAGE = 20;

/** Marriage cards. The server limits how many a user can swipe a day. */
export const blindAction = {
  /** `offset` and `keyLevel` are 0 for the first page and those of the answer for the next. */
  getBlindDateCornerList: async (offset: number, keyLevel: number, ages?: string, area?: string) =>
    offset < 0
      ? null
      : post('/api/user/feed/blind_date_corner', {
          offset,
          size: PAGE,
          key_level: keyLevel,
          screen_locations: filled(area),
          screen_ages: filled(ages),
        }),

  /** How many cards are left today. */
  getBlindSlideNum: () => post('/api/user/feed/blind_slide_num', {}),

  /** Type 1 likes the card, 2 passes it by. */
  getBlindSlideCard: (type: 1 | 2, uid: number) =>
    post('/api/user/feed/blind_slide_card', { be_slide_type: type, be_slide_uid: uid }),

  /** Who liked the user's card. */
  getBlindSlideBelikedList: async (offset: number) =>
    offset < 0 ? null : post('/api/user/feed/blind_slide_beliked_list', { offset, size: PAGE }),

  /** Whether this is the user's first greeting because of that card. Asking counts it. */
  checkFirstBlindDateCard: (uid: number) =>
    post('/api/user/feed/check_first_blind_date_card', { uid: ownId, to_uid: uid }),

  getMyBlindDateCardDetailInfo: async (uid: number | undefined) =>
    uid && uid > 0 ? get('/api/user/feed/get_blind_date_card_detail', { uid }) : null,

  /** `updateSlideNum`: publishing gives the user more cards to swipe. */
  async publishBlindMessage(uid: number, card: Json, updateSlideNum: boolean) {
    const body = { ...card, update_slide_num: updateSlideNum };
    const answer = await post('/api/user/feed/create_blind_date_card', body, { uid });
    const isRewarded = answer.read((data) => data.task_id != null && data.reward === 1);
    if (isRewarded && sources.leadsToTasks()) announce('refresh_task_center_tasks');
    return answer;
  },

  deleteBlindDateCard: async (id: number) => (id > 0 ? get('/api/user/feed/delete_blind_date_card', { id }) : null),
};
