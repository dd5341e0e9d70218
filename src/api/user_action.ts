import { decorationRequests } from './user/decorations';
import { evaluationRequests } from './user/evaluations';
import { messageRequests } from './user/messages';
import { profileRequests } from './user/profile';
import { reportRequests } from './user/reports';
import { standingRequests } from './user/standing';

/** What the app asks the server about users, and tells it of them. */
export const userAction = {
  ...profileRequests,
  ...decorationRequests,
  ...messageRequests,
  ...evaluationRequests,
  ...standingRequests,
  ...reportRequests,
};
