import { cardRequests } from './room/cards';
import { invitationRequests } from './room/invitations';
import { liveStateRequests } from './room/live_state';
import { managementRequests } from './room/management';
import { micRequests } from './room/mic';
import { moderationRequests } from './room/moderation';
import { roomRequests } from './room/rooms';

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
