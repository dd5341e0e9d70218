import { int, type Json, list, listOf, nested, onOff, record, text } from '#/base/record';
import { yuan } from './yuan';

class TaskCenterRewardModel extends record({
  rewardType: text(''),
  rewardNum: text(''),
  rewardTitle: text(''),
}) {}

class TaskModel extends record({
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
}) {
  get label(): string {
    const { rewardName, rewardNum, rewardType, rewardUnit } = this;
    if (!rewardNum) return rewardName;
    return rewardType === 'money' ? `${yuan(rewardNum)}${rewardUnit}` : `${rewardName}*${rewardNum}`;
  }

  /** The same within a sentence. */
  get words(): string {
    const { label, rewardName, rewardNum, rewardType } = this;
    return !rewardNum || rewardType === 'money' ? label : `${rewardNum}个${rewardName}`;
  }
}

/** What a web page has claimed, as the server tells it. */
class ClaimedReward extends record({
  jumpText: text(''),
  jumpUri: text(''),
  rewardTitle: text(''),
  rewardType: text(''),
  rewardNum: int(0),
  rewardIcon: text(''),
  desc: text(''),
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
  /** Without it there is nothing to show. */
  taskRewardList: list(nested(() => TaskRewardModel)),
  boxReward: int(0),
}) {
  /** Of a box, or of a wish. */
  static fromBoxAndWishJson(json: unknown): TaskNotificationModel | undefined {
    if (json == null) return;
    const { jumpText, jumpUri, desc, ...reward } = ClaimedReward.fromJson(json);
    const { rewardTitle: rewardName, rewardType, rewardNum, rewardIcon: iconLarge } = reward;
    const taskRewardList = [new TaskRewardModel({ rewardName, rewardType, rewardNum, iconLarge, desc })];
    return new TaskNotificationModel({
      ...{ taskName: '获得奖励', taskDesc: '恭喜获得以下奖励' },
      ...{ jumpText, jumpUri, taskRewardList },
    });
  }

  get rewards(): TaskRewardModel[] {
    return this.taskRewardList?.filter((reward) => reward !== undefined) ?? [];
  }

  /** It begins with a card that pays for the mic. */
  get hasLinkCard(): boolean {
    return this.rewards[0]?.rewardType === 'roomcard';
  }

  get titleStr(): string {
    if (this.taskType === 'sign') return '签到奖励';
    return ['growing', 'daily', 'wish'].includes(this.taskType) ? '获得奖励' : this.taskName;
  }

  get descStr(): string {
    const { taskType, taskName, taskDesc } = this;
    if (taskType === 'sign') return '每日连续签到可获得神秘大奖';
    if (taskType === 'growing') return `恭喜完成${taskName}任务`;
    return taskType === 'daily' || taskType === 'wish' ? '恭喜获得以下奖励' : taskDesc;
  }

  /** All of it in one sentence. */
  get words(): string {
    const [reward] = this.rewards;
    return `你已完成${this.taskName}任务${reward ? `，获得${reward.words}` : ''}`;
  }

  /** Web pages that follow the tasks get no rewards. */
  override toJson(): Json {
    const { task_reward_list: _, ...told } = super.toJson();
    return told;
  }
}

/** What signing in brings today, and tomorrow. */
export class SignTaskModel extends record({
  today: listOf(() => TaskRewardModel),
  tomorrow: listOf(() => TaskRewardModel),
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

/** What the dialog of a reward shows. Its pictures are the app's own. */
export interface TaskCustomRewardModel {
  title: string;
  rewardImage?: string;
  rewardName: string;
  rewardDesc: string;
  btnText: string;
  /** Stands at the button's corner. */
  badgeImage?: string;
  showBadge: boolean;
  onClose?: () => void;
  onConfirm?: () => void;
}
