import { chatRoomAction } from '#/api/chat_room_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import type { ChatRoomTopicModel } from '#/model/karaoke';
import { showToastWidget } from '#/utils/toast/toast_util';
import { notify } from './notices';

/** The room's topic. Managers open a bubble that proposes others; what it proposes when it closes is the new topic. */
export class TopicController extends RoomFeature {
  /** Whether the bubble is open. */
  showTopicSelectWrap = false;
  /** What it proposes. */
  selectedTopic?: ChatRoomTopicModel;

  readonly handleGetRandomTopic = () => {
    const topics = this.room.chatRoom?.roomTopicList ?? [];
    this.selectedTopic = topics[Math.floor(Math.random() * topics.length)];
    this.update();
  };

  handleSetTopicSelectWrapStatus(show: boolean) {
    if (show && !this.room.chatRoom?.currentUserIsManager) return showToastWidget('仅房主或者管理员可以修改话题哦～');
    if (show === this.showTopicSelectWrap) return;
    if (show && !this.selectedTopic) this.handleGetRandomTopic();
    if (!show) void this.handleSetChatRoomTopic();
    this.showTopicSelectWrap = show;
    this.update();
  }

  async handleSetChatRoomTopic() {
    const { selectedTopic: topic } = this;
    const { chatRoom } = this.room;
    if (!chatRoom || !topic || topic.id === chatRoom.topic?.id) return;
    const { gameType, roomInfo } = chatRoom;
    const answer = await this.whileOpen(chatRoomAction.doSetChatRoomTopic(gameType, roomInfo.liveId ?? '', topic.id));
    if (!answer) return;
    if (answer.errorCode !== 0) {
      Logger.info(`set chat room topic with error code: ${answer.errorCode}error message: ${answer.errorMsg}`);
      return toastFailure(answer);
    }
    Logger.info('set chat room topic success');
    chatRoom.handleSetChatRoomTopic(topic);
    void notify(chatRoom, 'topic');
    TrackChatRoom.trackChatRoomTopicSwitch();
  }
}
