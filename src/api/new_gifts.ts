import { getNormalGiftLastViewedTime, setNormalGiftLastViewedTime } from '#/utils/prefs/live_room';
import { get } from './request';

const walls = new Set<number>();

/** What has been put on sale or into the backpack since the user last looked. The server compares. */
export const NewGiftStatusManager = {
  bagHasNewGift: false,

  /** `type`: of the gift wall. Each has a mark of its own. */
  hasNewGift: (type: number) => walls.has(type),

  /** In seconds; 0 where he has never looked. */
  getLastViewTime: (type: number) => getNormalGiftLastViewedTime(String(type)),

  updateViewedTime(type: number) {
    walls.delete(type);
    setNormalGiftLastViewedTime(String(type), Math.floor(Date.now() / 1000));
  },

  updateNewGiftStatus(type: number, hasNew: boolean) {
    if (hasNew) walls.add(type);
    else walls.delete(type);
  },

  clearBagNewGiftStatus() {
    NewGiftStatusManager.bagHasNewGift = false;
    void get('/api/gift/del/bag_red_dot');
  },
};
