import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { RoomSending } from './sending';

/** The own stream: publishing it, muting it, its camera. */
export abstract class RoomPublishing extends RoomSending {
  /** Seconds that the user was on the mic, until he last left it. */
  lastJoinLiveDuration = 0;

  sendStopPublishCtrlMsg(streamId: string) {
    const { roomId = '' } = this.roomInfo;
    return this.messageAgent.sendChatRoomCtrlMessage(RoomMessageCtrlType.stopPublish, roomId, { stream_id: streamId });
  }
}
