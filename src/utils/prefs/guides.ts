import { counter } from './pref';

// How often a viewer of rooms has seen each prompt. The digits in the keys: has ever paid, was on the mic.

type Counter = readonly [times: (room: string) => number, addOne: (room: string) => boolean];

/** Counted by day for users who have paid, by day and room for others. */
export const followPrompts: Counter[][] = [
  [counter('00key_follow_bottom_dialog{user}{date}{of}'), counter('01key_follow_bottom_dialog{user}{date}{of}')],
  [counter('10key_follow_bottom_dialog{user}{date}'), counter('11key_follow_bottom_dialog{user}{date}')],
];

/** Off the mic it is counted for good, under the key of the invitations. */
export const giftPrompts: Counter[][] = [
  [counter('00key_invite_remind_dialog{user}'), counter('01key_favorable_remind_dialog{user}{date}{of}')],
  [counter('10key_invite_remind_dialog{user}'), counter('11key_favorable_remind_dialog{user}{date}{of}')],
];

/** Only for viewers, so no digit for the mic. */
export const micPrompts: Counter[][] = [
  [counter('0key_invite_remind_dialog{user}')],
  [counter('1key_invite_remind_dialog{user}')],
];
