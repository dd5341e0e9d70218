import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomActivityModel } from '#/model/live_room_config';
import {
  LiveRoomActivityMsgTip,
  LiveRoomAnnouncement,
  type LiveRoomMsgBase,
  LiveRoomMsgHeavenlyRedPacket,
  LiveRoomMsgRoomWelcome,
} from '#/model/live_room_msg';
import type { UserInfo } from '#/model/user';
import { Recent } from '#/utils/recent';
import type { RoomController } from './room_controller';

const MOST_ROWS = 2000;
/** Milliseconds from one drawing to the next, and after one with a screenful of new rows. */
const PACE = 300;
const TIME_TO_READ = 1000;
const SCREENFUL = 8;
/** Milliseconds after the last scrolling until the newest row is shown again. */
const READING = 5000;
const OF_A_ROOM = 4;
const SKY_DOWN_TASK = 1001;

/** What the people of a room say and what happens there: the rows over the lower part of its page. */
export class RoomMessageController extends Controller {
  /** The newest first. */
  msgList: readonly LiveRoomMsgBase[] = [];
  /** The rows on the screen. They stay as they are while the user reads older ones. */
  shownRows = this.msgList;
  /** Whether the newest row is kept in sight. */
  autoScroll = true;
  /** The activity whose card floats over the room until it takes its place among the rows. */
  activityModel?: LiveRoomActivityModel;
  /** Changes when rows that were drawn look different by now. */
  looks = 0;
  readonly #throws = new Recent<string>(MOST_ROWS);
  /** Rows since the last drawing. */
  #arrived = 0;
  #stopReading = () => {};

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    this.#add(new LiveRoomAnnouncement(fromMe()));
    if (this.room.kind.welcomesTo) this.#add(new LiveRoomMsgRoomWelcome(fromMe()));
  }

  onLiveRoomMsgReceived(row: LiveRoomMsgBase) {
    this.#add(row);
  }

  #add(row: LiveRoomMsgBase) {
    this.msgList = [row, ...this.msgList.slice(0, MOST_ROWS - 1)];
    this.#arrived++;
    this.#showSoon();
  }

  readonly #showSoon = this.paced(() => {
    const pause = this.#arrived >= SCREENFUL ? TIME_TO_READ : PACE;
    this.#arrived = 0;
    if (this.autoScroll) this.#showNewest();
    return pause;
  });

  #showNewest() {
    this.autoScroll = true;
    this.shownRows = [...this.msgList];
    this.update();
  }

  /** Replaces the sender of all rows of this user. */
  updateUser(user: UserInfo) {
    for (const row of [...this.msgList, ...this.shownRows]) if (row.fromUser?.id === user.id) row.fromUser = user;
    this.looks++;
    this.update();
  }

  /** A die rolls only when it is first seen. */
  isNewThrow(thrown: string): boolean {
    const isNew = !this.#throws.has(thrown);
    this.#throws.set(thrown, true);
    return isNew;
  }

  /** The rows have moved. `offset`: how far they are from the newest one. */
  onMessageListScroll(offset: number) {
    this.#stopReading();
    const wasReading = !this.autoScroll;
    this.autoScroll = offset <= 1;
    if (!this.autoScroll) this.#stopReading = this.after(READING, () => this.#showNewest());
    else if (wasReading) this.#showNewest();
  }

  handleActivityMessageTip(activity: Json) {
    if (!Object.keys(activity).length) return;
    const model = LiveRoomActivityModel.fromJson(activity);
    this.activityModel = model;
    this.update();
    maidianApi.upload('Public_message_show', 'visit', { Public_message_title: model.title });
    this.after(model.dismissSecond * 1000, () => {
      if (this.activityModel === model) this.activityModel = undefined;
      this.update();
      this.#add(new LiveRoomActivityMsgTip({ ...fromMe(), activity: model }));
    });
  }

  /** From three in the morning on, the first task of a host's day may bring a red packet from the sky. */
  async checkShowHeavenlyRedPacket() {
    if (new Date(Dadavav.instance.getServerTimestampInMilliseconds()).getHours() < 3) return;
    const uid = this.room.roomInfo.creatorId;
    const answer = await activityAction.doGetRewardSkyDown(OF_A_ROOM, SKY_DOWN_TASK, { uid });
    answer.read((data) => {
      if (data.progress === 1) this.#add(new LiveRoomMsgHeavenlyRedPacket({ ...fromMe(), data }));
    });
  }
}

const fromMe = () => ({ fromUser: Dadavav.instance.currentLogonUser, time: Date.now() });
