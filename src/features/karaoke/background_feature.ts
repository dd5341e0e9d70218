import { chatRoomAction } from '#/api/chat_room_action';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import type { ChatRoomBgModel } from '#/model/karaoke';
import { notify } from './notices';

/** The picture behind the room. */
export class BgSelectController extends RoomFeature {
  readonly setting = this.own(
    new Act((background: ChatRoomBgModel) => this.#set(background), { to: (background) => background.id }),
  );

  /** Returns whether it has changed. */
  async handleSelectChatRoomBg(background: ChatRoomBgModel): Promise<boolean> {
    return (await this.setting.run(background))?.errorCode === 0;
  }

  async #set(background: ChatRoomBgModel) {
    const { chatRoom } = this.room;
    if (!chatRoom) return;
    const { gameType, roomInfo } = chatRoom;
    const answer = await chatRoomAction.doSetChatRoomBg(gameType, roomInfo.liveId ?? '', background.id);
    if (answer.errorCode === 0 && !this.closed) {
      chatRoom.handleSetChatRoomBg(background);
      void notify(chatRoom, 'background');
      TrackChatRoom.trackChatRoomBgSwitch();
    }
    return answer;
  }
}
