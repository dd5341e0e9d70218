import { post, required, sid } from './request';

/** The occasion on which a new user gets a card for the mic. */
export enum LinkCardFrom {
  register,
  invite,
  sign,
  blind,
  firstCharge,
  /** After leaving the mic. */
  lowerWheat,
  nextDayLogin,
}

const ask = (op_type: string, op_param: object) =>
  post('/api/room/link/stay', { op_type, op_param }, { sid: required(sid) });

export const newUserGuideAction = {
  /** Whether to guide the user to the mic. */
  doPostUserUpperWheat: () => ask('query', { query_type: 'link' }),
  doPostQueryUserGetLinkCard: () => ask('query', { query_type: 'card' }),
  doPostUserGetLinkCard: (from: LinkCardFrom) => ask('receive', { source_type: from }),
};
