import { earningRequests } from './activity/earnings';
import { newUserRequests } from './activity/new_users';
import { promotionRequests } from './activity/promotion';
import { rewardRequests } from './activity/rewards';

/** Activities and rewards, and what goes with them. */
export const activityAction = { ...rewardRequests, ...earningRequests, ...promotionRequests, ...newUserRequests };
