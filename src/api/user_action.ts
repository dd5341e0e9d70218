import { profileRequests } from './user/profile';

/** What the app asks the server about users, and tells it of them. */
export const userAction = {
  ...profileRequests,
};
