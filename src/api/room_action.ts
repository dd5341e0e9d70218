import { cardRequests } from './room/cards';
import { invitationRequests } from './room/invitations';
import { liveStateRequests } from './room/live_state';
import { managementRequests } from './room/management';
import { micRequests } from './room/mic';
import { moderationRequests } from './room/moderation';
import { roomRequests } from './room/rooms';

/** What the server says of a room or broadcast that is over or that it doesn't know: nobody is left there. */
export const ROOM_IS_GONE = 1001;

/** All that the app asks the server about live rooms. */
export const roomAction = {
  ...roomRequests,
  ...liveStateRequests,
  ...micRequests,
  ...invitationRequests,
  ...cardRequests,
  ...moderationRequests,
  ...managementRequests,
};
