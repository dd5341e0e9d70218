import { RoomCommands } from './commands';

/** The end of a room: by its host, and for everybody else. */
export abstract class RoomClosing extends RoomCommands {}
