import { RoomClosing } from './closing';

/** Throwing people out and silencing them. */
export abstract class RoomModeration extends RoomClosing {}
