import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { Dadavav } from '#/utils/dadavav';
import { RoomSending } from './sending';

/** The own stream: publishing it, muting it, its camera. */
export abstract class RoomPublishing extends RoomSending {
  /** Seconds that the user was on the mic, until he last left it. */
  lastJoinLiveDuration = 0;

  /** … and since he sits there now; 0 for somebody who doesn't. */
  getSelfJoinLiveDuration(): number {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const { publishStartTime = now } = this.onLiveUsersController.getSelfOnLiveUser() ?? {};
    return Math.trunc((now - publishStartTime) / 1000);
  }

  sendStopPublishCtrlMsg(streamId: string) {
    const { roomId = '' } = this.roomInfo;
    return this.messageAgent.sendChatRoomCtrlMessage(RoomMessageCtrlType.stopPublish, roomId, { stream_id: streamId });
  }
}
