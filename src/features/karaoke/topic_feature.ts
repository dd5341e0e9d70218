import { chatRoomAction } from '#/api/chat_room_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import type { ChatRoomTopicModel } from '#/model/karaoke';
import { showToastWidget } from '#/utils/toast/toast_util';
import { notify } from './notices';

/** What the room talks about, as its managers choose it: what is proposed when they close the bubble holds. */
export class TopicController extends RoomFeature {
  /** The bubble is open. */
  showTopicSelectWrap = false;
  /** What it proposes. */
  selectedTopic?: ChatRoomTopicModel;
  readonly #setting = this.own(new Act((topic: ChatRoomTopicModel) => this.#set(topic)));

  /** Any topic, each as likely as the others. */
  readonly handleGetRandomTopic = () => {
    const topics = this.room.chatRoom?.roomTopicList ?? [];
    this.selectedTopic = topics[Math.floor(Math.random() * topics.length)];
    this.update();
  };

  handleSetTopicSelectWrapStatus(show: boolean) {
    const { chatRoom } = this.room;
    if (!chatRoom?.currentUserIsManager) {
      if (show) showToastWidget('仅房主或者管理员可以修改话题哦～');
      this.showTopicSelectWrap = false; // he may have been a manager until now
      return this.update();
    }
    if (show === this.showTopicSelectWrap) return;
    if (show && !this.selectedTopic) this.handleGetRandomTopic();
    if (!show) void this.handleSetChatRoomTopic();
    this.showTopicSelectWrap = show;
    this.update();
  }

  async handleSetChatRoomTopic() {
    const { selectedTopic: topic } = this;
    if (topic && topic.id !== this.room.chatRoom?.topic?.id) await this.#setting.run(topic);
  }

  async #set(topic: ChatRoomTopicModel) {
    const { chatRoom } = this.room;
    if (!chatRoom) return;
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
