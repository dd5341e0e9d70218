import { cardRequests } from './room/cards';
import { invitationRequests } from './room/invitations';
import { liveStateRequests } from './room/live_state';
import { managementRequests } from './room/management';
import { micRequests } from './room/mic';
import { moderationRequests } from './room/moderation';
import { roomRequests } from './room/rooms';

/** The server's code for a room or broadcast that has ended, or that it doesn't know. */
export const ROOM_IS_GONE = 1001;

/** Live rooms. */
export const roomAction = {
  ...roomRequests,
  ...liveStateRequests,
  ...micRequests,
  ...invitationRequests,
  ...cardRequests,
  ...moderationRequests,
  ...managementRequests,
};
