import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { untilAnswered } from '#/control/until_told';
import { prompt } from '#/features/room/prompt';
import { RoomFeature } from '#/features/room/room_feature';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showAttentionRoom } from './follow_prompt';
import { notify } from './notices';

/** Milliseconds in the room before the user is asked to follow it. */
const PATIENCE = 30_000;

/** Whether the user follows the room. Its owner counts as a follower. */
export class HostInfoController extends RoomFeature {
  /** By id: the rooms whose prompt was shown since the app's start. */
  static readonly attentionTipsRoomList = new Set<string>();

  /** Nothing until the server has told. */
  attentionStatus?: boolean;
  readonly following = this.own(new Act((follow: boolean) => this.#follow(follow)));
  #stopTimer = () => {};

  override onEntered() {
    const { roomId = '' } = this.roomInfo;
    if (!HostInfoController.attentionTipsRoomList.has(roomId)) this.#stopTimer = this.after(PATIENCE, this.#propose);
    void this.load(); // stops the timer for followers
  }

  readonly #propose = () => {
    this.#stopTimer = prompt(() => {
      HostInfoController.attentionTipsRoomList.add(this.roomInfo.roomId ?? '');
      void askedBy(this, () => showAttentionRoom(this));
    }, this);
  };

  async load() {
    if (this.room.isOwner) return this.handleSetAttentionStatus(true);
    const { liveId = '', creatorId } = this.roomInfo;
    const actions = this.room.chatRoom ? chatRoomAction : auctionAction;
    const answer = await untilAnswered(this, () => actions.doGetIsFollow(liveId, creatorId));
    if (!answer) return;
    if (answer.errorCode !== 0) Logger.info(`get chat room is follow failed with error: ${answer.errorMsg}`);
    this.handleSetAttentionStatus(answer.errorCode === 0 && answer.data?.is_follow === true);
  }

  handleSetAttentionStatus(follow: boolean) {
    this.attentionStatus = follow;
    if (follow) this.#stopTimer();
    this.update();
  }

  readonly handleAttentionBtnTap = async () => {
    if (await this.set(true)) TrackChatRoom.trackChatRoomFollowBtnClick();
  };

  /** Follows the room or unfollows it. Returns whether it was done. */
  async set(follow: boolean): Promise<boolean> {
    return (await this.following.run(follow))?.errorCode === 0;
  }

  async #follow(follow: boolean) {
    const { roomInfo } = this;
    const { chatRoom } = this.room;
    const [liveId, op] = [roomInfo.liveId ?? '', follow ? 'add' : 'del'] as const;
    const answer = await (chatRoom
      ? chatRoomAction.doFollowCurrentRoom(liveId, roomInfo.creatorId, op)
      : auctionAction.doPostAttentionRoom(liveId, roomInfo.creatorId, op));
    if (this.closed) return;
    if (answer.errorCode !== 0) {
      Logger.info(`attention current room failed with error: ${answer.errorMsg}`);
      toastFailure(answer);
      return answer;
    }
    this.handleSetAttentionStatus(follow);
    if (follow && chatRoom) void notify(chatRoom, 'follow');
    showToastWidget(follow ? '关注成功' : '取消关注成功');
    return answer;
  }
}
