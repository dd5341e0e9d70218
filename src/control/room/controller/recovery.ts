import { RoomPublishing } from './publishing';

/** Streams that break off, and lost connections. */
export abstract class RoomRecovery extends RoomPublishing {}
