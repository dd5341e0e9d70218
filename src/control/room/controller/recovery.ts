import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { OK } from '#/platform/stream/types';
import { Logger } from '#/utils/logger';
import { RoomPublishing } from './publishing';

/** Streams that break off, and lost connections. */
export abstract class RoomRecovery extends RoomPublishing {
  /** `state`: 0 where the own stream has reached the room. */
  async onLiveRoomPublishStateUpdate(state: number, streamId: string, info: Record<string, unknown>) {
    Logger.info(`stream: ${streamId} publish state update to ${state} with info: ${JSON.stringify(info)}`);
    const { roomId = '' } = this.roomInfo;
    if (state === OK && this.role === 'guest')
      await this.messageAgent.sendChatRoomCtrlMessage(RoomMessageCtrlType.startPublish, roomId, {
        stream_id: streamId,
        use_free_ticket: null,
      });
  }

  /** The streaming room is lost, and with it everybody on the mic. */
  async onLiveRoomDisconnect(errorCode: number) {
    Logger.error(`on live room: ${this.roomInfo.roomId} disconnect with errorCode: ${errorCode}`);
    this.streamAgent.stopSelfPublish({ skipStopZegoPublish: true });
    this.onLiveUsersController.clearAllOnLiveUsers();
  }

  /** The user was thrown out of the room. */
  async onKickOutRoom() {
    await this.leaveRoom();
  }
}
