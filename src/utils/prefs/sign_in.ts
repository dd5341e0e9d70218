import { isMap } from '#/base/record';
import { dateText } from '#/utils/time_util';
import { json, marked } from './pref';

// The reward for seven days of signing in.

/** Whether it was claimed on this phone. */
export const [isSignInRewardTaken, saveSignInGetReward] = marked('{user}_signInGetReward');

const [, setPutOff] = json('{user}_signIn', {}, isMap);
/** The user has put it off. */
export const saveSignData = () => setPutOff({ [dateText()]: true });
