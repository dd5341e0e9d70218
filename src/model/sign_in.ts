import { bool, int, list, nested, num, record, text } from '#/base/record';

/** A day of the seven-day sign-in. */
class SignInTaskModel extends record({
  day: int(),
  name: text(),
  icon: text(),
  iconMedium: text(),
  iconLarge: text(),
  rewardName: text(),
  rewardUnit: text(),
  desc: text(),
  rewardNum: num(),
  rewardType: text(),
  status: int(),
}) {}

class SignInInfoModel extends record({ lastDay: int(0), seqDays: int(0), totalDays: int(0) }) {}

/** What a membership that renews itself costs. */
class SignVipPrepayPaymentModel extends record({ autoRenew: int(0), chargeId: int(0), type: text('') }) {}

class SignVipRewardModel extends record({
  /** 1: the membership renews itself already. */
  autoRenewStatus: int(0),
  /** 1 can be claimed, 2 was claimed, others not earned yet. */
  rewardStatus: int(0),
  prepayParams: nested(() => SignVipPrepayPaymentModel),
}) {}

export class SignInTaskDataModel extends record({
  signTask: list(nested(() => SignInTaskModel)),
  signInfo: nested(() => SignInInfoModel),
  allowed: bool(false),
  finished: bool(false),
  completed: bool(false),
  signed: bool(false),
  signDay: int(0),
  startDate: text(''),
  endDate: text(''),
  vipReward: nested(() => SignVipRewardModel),
  jumpText: text(''),
  jumpUri: text(''),
}) {}
