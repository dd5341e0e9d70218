import { emiter } from '#/base/events';
import { trackLinkCardUse } from '#/control/track/track_tasks';
import { RoomAgent } from '#/features/room/room_agent';
import { Gender } from '#/model/gender';
import { SignTaskModel, type TaskNotificationModel, type TaskRewardModel } from '#/model/task';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { taskPops } from './sign_in';

declare module '#/base/events' {
  interface AppEvents {
    /** The user wants to go on the mic with the card won by signing in. */
    sign_in_use_link_card: undefined;
  }
}

/** One, two or three rewards side by side, today's and tomorrow's, or a card for the mic. */
type TaskPopViewType = 'one' | 'two' | 'three' | 'days' | 'linkCard';

export interface TaskPopViewAdapter {
  /** Undefined for none or more than three rewards. */
  viewType?: TaskPopViewType;
  title: string;
  desc: string;
  bgImage?: string;
  /** In design units. Without it, as high as what it holds. */
  height?: number;
  btnText: string;
  /** Below the button. */
  giftDesc?: string;
  topGiftList: readonly TaskRewardModel[];
  bottomGiftList?: readonly TaskRewardModel[];
  /** What the button does, once the pop-up has closed. */
  sureFunc: () => unknown;
}

/** By the number of rewards. */
const BY_COUNT: readonly (Partial<TaskPopViewAdapter> | undefined)[] = [
  undefined,
  { viewType: 'one', bgImage: 'sign_in_dialog_single_bg_new', height: 372 },
  { viewType: 'two', bgImage: 'task_gift_two_bg_image', height: 338.5 },
  { viewType: 'three', bgImage: 'task_gift_three_bg_image', height: 302 },
];

/** How a reward is shown, or the offer to sign in. Nothing where there is nothing to show. */
export function buildWidgetDesc(reward: SignTaskModel | TaskNotificationModel): TaskPopViewAdapter | undefined {
  if (reward instanceof SignTaskModel) return offerOf(reward);
  const { rewards: topGiftList, jumpText, taskRewardList } = reward;
  if (!taskRewardList) return;
  const room = RoomAgent.getLatestJoinRoom();
  if (room && reward === taskPops.signTaskModel)
    return {
      viewType: 'linkCard',
      title: '获得上麦卡',
      desc: `面对面相亲，享受专业${titleOf(room.roomInfo.creator?.gender)}相亲服务`,
      btnText: '',
      topGiftList,
      sureFunc: comeToMic,
    };
  return {
    ...BY_COUNT[topGiftList.length],
    title: reward.titleStr,
    desc: reward.descStr,
    btnText: jumpText,
    giftDesc: topGiftList.length === 1 ? topGiftList[0]?.desc : undefined,
    topGiftList,
    sureFunc: () => taskPops.follow(reward),
  };
}

function offerOf({ today, tomorrow }: SignTaskModel): TaskPopViewAdapter {
  const [topGiftList, bottomGiftList] = [today, tomorrow].map((some) => some.filter((each) => each !== undefined));
  const hasNext = !!bottomGiftList?.length;
  return {
    viewType: hasNext ? 'days' : 'one',
    title: '签到奖励',
    desc: '每日连续签到可获得丰厚奖励哦',
    bgImage: 'sign_in_dialog_bg_new',
    height: hasNext ? 492 : 372,
    btnText: '立即领取',
    giftDesc: topGiftList?.[0]?.desc,
    topGiftList: topGiftList ?? [],
    bottomGiftList,
    sureFunc: () => ShowProgressHud.during(taskPops.signIn.run()),
  };
}

const titleOf = (gender: Gender | undefined) => (gender === undefined ? '' : gender === Gender.male ? '月老' : '红娘');

function comeToMic() {
  trackLinkCardUse();
  emiter.emit('sign_in_use_link_card');
}
