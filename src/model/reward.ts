import { initially, int, listOf, nested, num, record, text } from '#/base/record';

/** A task of the matchmakers' reward centre. */
export class RewardCenterModel extends record({
  taskId: int(0),
  icon: text(''),
  /** `jumpTarget` is 1 a page of the app ("heavenly_red_packet" or "income"), 2 the address of a web page. */
  jumpType: int(1),
  reward: text(''),
  h5Type: int(0),
  title: text(''),
  etime: int(0),
  btime: int(0),
  jumpTarget: text(''),
  progress: int(0),
  desc: text(''),
  highText: text(''),
  /** Seconds left. */
  countDown: int(0),
  name: text(''),
}) {}

/** A condition of a reward; none where nothing is required. */
export class RewardContionModel extends record({
  title: text(''),
  process: int(0),
  contion: int(0),
  unit: text(''),
}) {
  /** From 0 to 1. What was begun is seen. */
  get ratio() {
    if (this.process === 0) return 0;
    return this.process > this.contion ? 1 : Math.max(0.05, this.process / this.contion);
  }
}

export class RewardItemModel extends record({
  /** 1 not earned yet, 2 being settled, 3 paid out. */
  process: int(1),
  reward: text(''),
  contion: listOf(() => RewardContionModel),
}) {}

class RewardSkyDownChooseList extends record({ diamond: int(0), coin: int(0) }) {}

/** A red packet from the sky, with its stages. Times are in seconds. */
export class RewardSkyDownModel extends record({
  progress: initially(0, int(1)),
  etime: int(0),
  btime: int(0),
  timeTerm: int(0),
  profitTerm: int(0),
  rewardUnit: text(''),
  reward: int(0),
  list: listOf(() => RewardItemModel),
  chooseList: nested(() => RewardSkyDownChooseList),
}) {}

/** What a promoter has earned. */
export class PromoteRewardModel extends record({
  /** In yuan. */
  value: num(0),
  name: text(''),
  /** 1 claimed. */
  status: int(0),
  jumpUri: text(''),
  /** Anything but 0 marks the highest one. */
  isFlag: int(0),
}) {}
