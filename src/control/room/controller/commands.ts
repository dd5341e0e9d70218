import { Logger } from '#/utils/logger';
import { RoomInvitations } from './invitations';

/** What the server tells the room by way of its streams. */
export abstract class RoomCommands extends RoomInvitations {
  async onLiveRoomReceiveCustomCommand(userId: string, _userName: string, content: string) {
    Logger.info(`receive zego custom command from user: ${userId}, content: ${content}`);
  }
}
