import type { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import { followPrompts, giftPrompts, micPrompts } from '#/utils/prefs/guides';

/** To follow the host, to send a gift, and to come to the mic. */
export type DialogType = 'follow' | 'favorable' | 'invite';

/** What delays and limits depend on. */
export interface Situation {
  /** The viewer has ever paid. */
  isPaid: boolean;
  isOnLink: boolean;
}

type Setting = keyof {
  [K in keyof LiveRoomGuideConfigData as LiveRoomGuideConfigData[K] extends number ? K : never]: 1;
};
/** Rows: viewers who have never paid, and those who have. In each row: off the mic, and on it. */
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

export function getSeconds(type: DialogType, config: LiveRoomGuideConfigData, now: Situation) {
  const setting = at(delays[type], now);
  return setting ? config[setting] : 0;
}

function getCount(type: DialogType, config: LiveRoomGuideConfigData, now: Situation) {
  const setting = at(limits[type], now);
  return setting ? config[setting] : 0;
}

/** Whether the viewer may see the guide once more. */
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

/** Cuts a text longer than `most` units and ends it with dots. No character is cut in half. */
export const cutTo = (text = '', most = 13): string =>
  text.length > most ? `${text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '')}...` : text;
