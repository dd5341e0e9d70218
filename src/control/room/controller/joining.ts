import { RoomRecovery } from './recovery';

/** The way to the mic. */
export abstract class RoomJoining extends RoomRecovery {}
