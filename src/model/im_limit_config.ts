import { int, record } from '#/base/record';

// How much a user may write before having to unlock more. What a limit leaves out is given to
// `fromJson` by gender; `unlockWay` names by its bits what lifts the limit, of which one is enough.

/** Likes a day. */
export class ImLikeMsgLimit extends record({ likeLimitVip: int(50) }) {}

export class ImTotalMsgLimit extends record({
  /** Partners a day for a user without a portrait. */
  conPrimaryLimit: int(3),
  /** Partners a day for all users. No limit unless above 0. */
  conSecondaryLimit: int(10),
  /** Messages to one partner in all; -1 is no limit. */
  itemPerConLimit: int(15),
  unlockWay: int(6),
}) {}

/** From this level on a user may send pictures. */
export class ImImgMsgLimit extends record({ userLevelLimit: int(5), unlockWay: int(16) }) {}

/** The same for voice messages. */
export class ImVoiceMsgLimit extends record({ userLevelLimit: int(0), unlockWay: int(4) }) {}
