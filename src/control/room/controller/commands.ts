import { RoomInvitations } from './invitations';

/** What the server tells the room by way of its streams. */
export abstract class RoomCommands extends RoomInvitations {}
