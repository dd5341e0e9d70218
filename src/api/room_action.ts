import { roomRequests } from './room/rooms';

/** All that the app asks the server about live rooms. */
export const roomAction = {
  ...roomRequests,
};
