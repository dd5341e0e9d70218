import { RoomJoining } from './joining';

/** The way off the mic. */
export abstract class RoomLeaving extends RoomJoining {}
