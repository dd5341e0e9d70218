import { int, list, listOf, nested, onOff, record, text } from '#/base/record';

export class TaskCenterRewardModel extends record({
  rewardType: text(''),
  rewardNum: text(''),
  rewardTitle: text(''),
}) {}

export class TaskModel extends record({
  id: int(0),
  name: text(''),
  icon: text(''),
  desc: text(''),
  jump: text(''),
  url: text(''),
  count: int(0),
  targetCount: int(0),
  status: int(0),
  reward: list(nested(() => TaskCenterRewardModel)),
  jumpUri: text(''),
}) {}

export class TaskCenterDataModel extends record({
  income: text(''),
  growingDone: int(0),
  growingList: list(nested(() => TaskModel)),
  growList: list(nested(() => TaskModel)),
  dailyList: list(nested(() => TaskModel)),
  reflectMoney: text('0.00'),
  /** How many tasks are finished: the number on the badge. */
  hasTaskFinished: int(0),
}) {}

export class TaskRewardModel extends record({
  iconLarge: text(''),
  desc: text(''),
  rewardNum: int(0),
  /** "money", "roomcard" for a card that pays for the mic, or something else. */
  rewardType: text(''),
  rewardName: text(''),
  rewardUnit: text(''),
  day: int(0),
}) {}

/** A task is done, and this is what it has brought. */
export class TaskNotificationModel extends record({
  jumpText: text(''),
  jumpUri: text(''),
  taskStatus: int(0),
  /** "growing" once for all, "daily", "sign", "wish", or something else. */
  taskType: text(''),
  taskName: text(''),
  taskDesc: text(''),
  taskRewardList: listOf(() => TaskRewardModel),
  boxReward: int(0),
}) {}

/** The picture that leads to the task centre, and whether there is one. */
export class TaskCenterTaskABModel extends record({ onoff: onOff, bgUrl: text(''), jumpUri: text('') }) {}

class KeyTaskRow extends record({ src: text(''), content: text('') }) {}

/** What matters most for a matchmaker now. */
export class KeyTask extends record({
  jumpText: text(''),
  jumpUri: text(''),
  /** 1 to go live, others to lead a team. */
  taskType: int(0),
  taskTitle: text(''),
  taskDesc: text(''),
  taskEndTime: text(''),
  taskFinishReward: text(''),
  taskContent: listOf(() => KeyTaskRow),
}) {
  /** The two halves of the description. Without a comma it gives neither. */
  get titles(): [main: string, sub: string] {
    const [main = '', sub] = this.taskDesc.split('，');
    return sub === undefined ? ['', ''] : [main, sub];
  }
}

/** What the dialog of a reward shows. */
export interface TaskCustomRewardModel {
  title: string;
  /** A picture of the app's own, or an address, where there is no `rewardImage`. */
  picAsset?: string;
  picUrl?: string;
  /** Path of a file, as `badgeImage`, which stands at the button's corner. */
  rewardImage?: string;
  rewardName: string;
  rewardDesc: string;
  btnText: string;
  badgeImage?: string;
  showBadge: boolean;
  onClose?: () => void;
  onConfirm?: () => void;
}
