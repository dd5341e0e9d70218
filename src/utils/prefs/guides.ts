import { counter } from './pref';

// How often a viewer of rooms has seen each prompt. The digits tell whether he had ever paid, and was on the mic.

type Counter = readonly [times: (room: string) => number, addOne: (room: string) => boolean];

/** Those who have paid see it so often a day, the others so often in each room. */
export const followPrompts: Counter[][] = [
  [counter('00key_follow_bottom_dialog{user}{date}{of}'), counter('01key_follow_bottom_dialog{user}{date}{of}')],
  [counter('10key_follow_bottom_dialog{user}{date}'), counter('11key_follow_bottom_dialog{user}{date}')],
];

/** Off the mic so often for good, under the word of invitations. */
export const giftPrompts: Counter[][] = [
  [counter('00key_invite_remind_dialog{user}'), counter('01key_favorable_remind_dialog{user}{date}{of}')],
  [counter('10key_invite_remind_dialog{user}'), counter('11key_favorable_remind_dialog{user}{date}{of}')],
];

/** Nobody is invited to where he is. */
export const micPrompts: Counter[][] = [
  [counter('0key_invite_remind_dialog{user}')],
  [counter('1key_invite_remind_dialog{user}')],
];
