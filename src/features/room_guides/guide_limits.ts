import type { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import { followPrompts, giftPrompts, micPrompts } from '#/utils/prefs/guides';

/** To follow the host, to give something, and to come to the mic. */
export type DialogType = 'follow' | 'favorable' | 'invite';

/** On which delays and limits depend. */
export interface Situation {
  /** The viewer has ever paid. */
  isPaid: boolean;
  isOnLink: boolean;
}

type Setting = keyof {
  [K in keyof LiveRoomGuideConfigData as LiveRoomGuideConfigData[K] extends number ? K : never]: 1;
};
/** For those who have never paid and those who have; in each row off the mic and on it, where nobody is invited to it. */
type Table<T> = T[][];

const delays: Record<DialogType, Table<Setting>> = {
  follow: [
    ['unpaidOffliveFollowRemindDialogSeconds', 'unpaidJoinliveFollowRemindDialogSeconds'],
    ['paidOffliveFollowRemindDialogSeconds', 'paidJoinliveFollowRemindDialogSeconds'],
  ],
  favorable: [
    ['unpaidOffliveFavorableRemindDialogSeconds', 'unpaidJoinliveFavorableRemindDialogSeconds'],
    ['paidOffliveFavorableRemindDialogSeconds', 'paidJoinliveFavorableRemindDialogSeconds'],
  ],
  invite: [['unpaidOffliveInviteRemindDialogSeconds'], ['paidOffliveInviteRemindDialogSeconds']],
};

const limits: Record<DialogType, Table<Setting>> = {
  follow: [
    ['unpaidOffliveFollowRemindDialogOneRoomOneDayCount', 'unpaidJoinliveFollowRemindDialogOneRoomOneDayCount'],
    ['paidOffliveFollowRemindDialogDayCount', 'paidJoinliveFollowRemindDialogDayCount'],
  ],
  favorable: [
    ['unpaidOffliveFavorableRemindDialogCount', 'unpaidJoinliveFavorableRemindDialogOneRoomOneDayCount'],
    ['paidOffliveFavorableRemindDialogCount', 'paidJoinliveFavorableRemindDialogOneRoomOneDayCount'],
  ],
  invite: [['unpaidOffliveInviteRemindDialogCount'], ['paidOffliveInviteRemindDialogDayCount']],
};

const counters = { follow: followPrompts, favorable: giftPrompts, invite: micPrompts };

const at = <T>(table: Table<T>, { isPaid, isOnLink }: Situation) => table[Number(isPaid)]?.[Number(isOnLink)];

/** `isSendGift`: false after a reminder that was closed without a gift. */
export function getSeconds(type: DialogType, config: LiveRoomGuideConfigData, now: Situation, isSendGift = true) {
  if (type === 'favorable' && !isSendGift) return config.notSendGiftFavorableRemindDialogSeconds;
  const setting = at(delays[type], now);
  return setting ? config[setting] : 0;
}

function getCount(type: DialogType, config: LiveRoomGuideConfigData, now: Situation) {
  const setting = at(limits[type], now);
  return setting ? config[setting] : 0;
}

/** Whether he may see it once more. */
export function isLeft(type: DialogType, config: LiveRoomGuideConfigData, now: Situation, room: string): boolean {
  const [times] = at(counters[type], now) ?? [];
  return !!times && times(room) < getCount(type, config, now);
}

export function countShowing(type: DialogType, now: Situation, room: string) {
  const [, addOne] = at(counters[type], now) ?? [];
  addOne?.(room);
}

export function randomOf<T>(list: readonly T[] = []): [item: T | undefined, index: number] {
  const index = Math.floor(Math.random() * list.length);
  return list.length ? [list[index], index] : [undefined, -1];
}

/** Longer than `most` units, a text ends with dots. A character that takes two of them stays whole, or goes. */
export const cutTo = (text = '', most = 13): string =>
  text.length > most ? `${text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '')}...` : text;
