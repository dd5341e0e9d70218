import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import type { Json } from '#/model/record';
import { RoomInformation } from './information';

/** What the logged-in user tells the others in the room. */
export abstract class RoomSending extends RoomInformation {
  sendLeaveRoomCtrlMsg() {
    return this.#tellAll(RoomMessageCtrlType.leaveChatRoom);
  }

  /** `extra`: where the room goes on, if it does. */
  sendCloseLiveRoomCtrlMsg(extra?: Json) {
    return this.#tellAll(RoomMessageCtrlType.closeLiveRoom, extra);
  }

  #tellAll(kind: RoomMessageCtrlType, extra?: Json) {
    return this.messageAgent.sendChatRoomCtrlMessage(kind, this.roomInfo.roomId ?? '', extra);
  }
}
