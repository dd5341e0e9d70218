import { getNormalGiftLastViewedTime, setNormalGiftLastViewedTime } from '#/utils/prefs/live_room';
import { get } from './request';

const walls = new Set<number>();

/** Whether there are new gifts on sale or in the backpack since the user last looked. */
export const NewGiftStatusManager = {
  bagHasNewGift: false,

  /** `type`: of the gift wall. */
  hasNewGift: (type: number) => walls.has(type),

  /** In seconds, 0 if the user has never looked. */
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
