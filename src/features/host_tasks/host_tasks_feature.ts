import { at, int, type Json, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackTaskDone } from '#/control/track/track_rewards';
import { type Reactions, toRoom, toRoomOrMe } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { getLiveRoomRewardPlaceHold, saveLiveRoomRewardPlaceHold } from '#/utils/prefs/live_room';

/** A tip of the server about a hot-push card. */
export class HotIntroduceCard extends record({
  content: text(''),
  uri: text(''),
  /** In milliseconds, despite its name. */
  dismissSecond: int(5000),
  pictUrl: at('pictUrl', text('')),
  highLight: text(''),
  detailTitle: text('去查看'),
}) {
  /** The text split at the highlight. Without one, or if it occurs twice, nothing is highlighted. */
  get parts(): readonly [before: string, highlight: string, after: string] {
    const { content, highLight } = this;
    const [before = '', after, ...more] = highLight ? content.split(highLight) : [];
    return after === undefined || more.length ? [content, '', ''] : [before, highLight, after];
  }
}

/** A task that the host has completed, and where its reward is. */
class DoneTask extends record({
  text: text(''),
  textColor: text(''),
  msgIcon: text(''),
  msgColor: text(''),
  jumpUri: text(''),
}) {}

/** What a room tells its host about tasks and rewards. */
export class RoomHostTasks extends RoomFeature {
  /** The hint how to open the tasks is on screen. It comes once on a phone. */
  isExplaining = false;
  hotCard?: HotIntroduceCard;
  done?: DoneTask;
  #callOff = () => {};

  override readonly reactions: Reactions = {
    [Kind.hotPushCard]: toRoomOrMe((_message, extra) => {
      if (this.room.isOwner && Dadavav.instance.isMatchmaker()) this.showHotIntroduceCard(extra);
    }),
    [Kind.hostCompleteTask]: toRoom((_message, extra) => {
      const isHostOnMic = this.room.isOwner && !!this.room.onLiveUsersController.getOnLiveHost();
      if (isHostOnMic && DorvZTConfigManager.instance.rewardCenterEnable) this.onHostCompleteTask(extra);
    }),
  };

  override onEntered() {
    this.isExplaining = this.room.isOwner && this.#hasTasks && getLiveRoomRewardPlaceHold();
    this.update();
  }

  /** Whether pulling the room down shows the host's tasks. */
  get canPull(): boolean {
    return this.room.isOwner && this.#hasTasks && (!this.isExplaining || Dadavav.instance.isMatchmaker());
  }
  get #hasTasks(): boolean {
    const { isCall, outlivesHost } = this.kind;
    return !!DorvZTConfigManager.instance.rewardCenterUrl && !isCall && !outlivesHost && !this.areHidden;
  }

  /** iPhones that hide earnings leave the tasks out of rooms with seven seats. */
  get areHidden(): boolean {
    return this.kind.seating === 'any' && this.kind.hasToolBox && isProfitHidden();
  }

  readonly understand = () => {
    if (!this.isExplaining) return;
    saveLiveRoomRewardPlaceHold();
    this.isExplaining = false;
    this.update();
  };

  showHotIntroduceCard(extra: Json) {
    const card = HotIntroduceCard.fromJson(extra);
    if (!card.content) return;
    this.#callOff();
    this.hotCard = card;
    this.#callOff = this.after(card.dismissSecond, this.dismissHotCard);
    this.update();
  }

  /** A task without text removes the last one. */
  onHostCompleteTask(task: Json) {
    if (!Dadavav.instance.isMatchmaker()) return;
    trackTaskDone(this.roomInfo);
    this.done = DoneTask.fromJson(task);
    this.update();
  }

  dismissDone() {
    this.done = undefined;
    this.update();
  }

  readonly dismissHotCard = () => {
    this.hotCard = undefined;
    this.update();
  };
}
