import { RoomTimers } from './timers';

/** Invitations to the mic. */
export abstract class RoomInvitations extends RoomTimers {}
