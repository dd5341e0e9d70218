import { initially, int, nested, record } from '#/base/record';

/** Places on a week's lists of senders and receivers. */
export class WeeklyGiftRank extends record({
  sendRank: int(0),
  /** 1 is the top, 0 no place. */
  receiveRank: int(0),
  /** Which list of receivers: 0 "潜力", 1 "新星", others "魅力". */
  receiveListType: initially(undefined, int(0)),
}) {}

export class DailyGiftRank extends record({
  receiveRank: int(0),
  receiveLastGap: int(0),
  receiveListType: int(0),
}) {}

class LastDailyGiftRank extends record({
  receiveRank: int(0),
}) {}

export class GiftRank extends record({
  lastWeeklyGiftRank: nested(() => WeeklyGiftRank),
  currentWeeklyGiftRank: nested(() => WeeklyGiftRank),
  lastDailyGiftRank: nested(() => LastDailyGiftRank),
  currentDailyGiftRank: nested(() => DailyGiftRank),
}) {}
