import { earningAnswers } from './activity/earnings';
import { newUserAnswers } from './activity/new_users';
import { promotionAnswers } from './activity/promotion';
import { rewardAnswers } from './activity/rewards';

/** Activities and rewards, and what goes with them. */
export const activityAnswers = [rewardAnswers, earningAnswers, promotionAnswers, newUserAnswers];
