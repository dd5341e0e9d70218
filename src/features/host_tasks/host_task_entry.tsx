/*
 * Decides whether the host gets a task button in the room's bar, and which bubble hangs over it.
 * `HostTaskEntry` asks for the tasks when it starts and listens for red packets. It calls `update`
 * after changing its fields, and `HostTaskWidget` draws from them.
 */
import { activityAction } from '#/api/activity_action';
import { Controller, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { showHostTasks } from '#/features/room_tools/web_tools';
import { RewardCenterModel } from '#/model/reward';
import { activityAnimationTools, setActivityAnimationTools } from '#/utils/prefs/live_room';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/**
 * Merges the event into the shared `AppEvents` type, so that emitting and listening are checked by
 * name. It carries no payload.
 */
declare module '#/base/events' {
  interface AppEvents {
    /** A red packet has been added to the host's rewards. */
    show_reward_tip: undefined;
  }
}

/** Requests for the tasks before the host is told that they can't be loaded. */
const TRIES = 4;
/**
 * Both times are in milliseconds: 30 seconds for the red packet, 3 for the offer.
 */
const TIP_STAYS = 30_000;
const OFFER_STAYS = 3000;
/** The id of the task that rewards opening a room. */
const START_LIVE = 1003;

/** Whether the host has tasks, and the tips over their button. */
export class HostTaskEntry extends Controller {
  hasTasks = false;
  hasStartReward = false;
  hasRewardTip = false;
  /**
   * Counts the red packet events and serves as the bubble's id, so a repeated tip with the same
   * text has a new id.
   */
  #rewards = 0;
  /**
   * Cancels the running timer of the tip. It starts as an empty function, so it can be called
   * before there is a timer.
   */
  #callOff = () => {};

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    // For other users and in rooms for play nothing is asked or heard, so `hasTasks` stays false
    // and the button stays away.
    if (!this.room.isOwner || this.room.kind.isForPlay) return;
    this.listen('show_reward_tip', () => this.#showTip());
    void this.#ask();
  }

  async #ask() {
    let answer = await activityAction.doGetRewardCenter();
    // The first request is made above, so `tries` runs from 1 to 3 and adds three more: four in
    // all, with no pause between them. Only missing data leads to another try.
    for (let tries = 1; !answer.data && tries < TRIES; tries++) answer = await activityAction.doGetRewardCenter();
    if (!answer.data) return showToastWidget('读取红娘奖励中心数据失败，无法展示红娘奖励中心，请尝试重新开播');
    const tasks = answer.readOr([], ({ list }) => readEach(list, RewardCenterModel));
    this.hasTasks = tasks.length > 0;
    this.hasStartReward = tasks.some(({ taskId }) => taskId === START_LIVE);
    this.update();
  }

  #showTip() {
    // The old timer must go first, or it would hide the new tip too early. With events at 0 and 20
    // seconds the tip leaves at 50, not at 30.
    this.#callOff();
    this.#callOff = this.after(TIP_STAYS, this.hideTip);
    this.hasRewardTip = true;
    this.#rewards++;
    this.update();
  }

  /**
   * An arrow function, because it is handed to the timer and to the bubble without its object.
   */
  readonly hideTip = () => {
    this.#callOff();
    this.hasRewardTip = false;
    this.update();
  };

  /** The offer of private rooms comes once on a phone. */
  readonly explained = () => {
    setActivityAnimationTools();
    this.update();
  };

  /**
   * The red packet tip goes before the offer. `explained` is attached only to the offer's own
   * bubble, so showing the tip doesn't use the offer up.
   */
  get bubble() {
    if (this.hasRewardTip) {
      const text = '本轮限时红包/收益红包已产生，快来查看吧！';
      return { id: this.#rewards, text, ms: TIP_STAYS, onGone: this.hideTip };
    }
    const hasOffer = DorvZTConfigManager.instance.isShowPrivatePop && activityAnimationTools();
    return hasOffer ? { text: '专属相亲限时补贴活动上线', ms: OFFER_STAYS, onGone: this.explained } : undefined;
  }

  readonly open = () => {
    if (!DorvZTConfigManager.instance.rewardCenterEnable) this.hideTip();
    showHostTasks(this.room);
  };
}

/** Opens the host's tasks and rewards. Hidden if there are none. */
function HostTaskWidget({ room }: RoomViewProps) {
  const entry = useModel(() => new HostTaskEntry(room));
  if (!entry.hasTasks || room.hostTasks.areHidden) return null;
  return (
    <BarButton name="红娘任务" bubble={entry.bubble} isBubbleToRight onPress={entry.open}>
      <Img src="images/host_task_icon.png" width={37.5} height={37.5} style={s.clear} />
      {entry.hasStartReward && (
        <Gradient colors={gradients.accent} style={s.label}>
          <Txt size={10} weight={600} color={colors.white}>
            开播豪礼
          </Txt>
        </Gradient>
      )}
    </BarButton>
  );
}

/**
 * `satisfies` checks the shape but keeps the exact type, so the test can take `olderBar` out as a
 * component that is surely there.
 */
export const hostTaskEntryViews = { olderBar: HostTaskWidget, barOrder: 2 } satisfies FeatureViews;

/**
 * The label is 44 wide over an image of 37.5; (44 - 37.5) / 2 = 3.25 is its overhang on either
 * side, hence `left`.
 */
const s = sheet({
  clear: { backgroundColor: 'transparent' },
  label: {
    position: 'absolute',
    top: -6,
    left: -3.25,
    width: 44,
    height: 14,
    borderRadius: 7,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
