import { isMap } from '#/base/record';
import { dateText } from '#/utils/time_util';
import { json, marked } from './pref';

// What seven days of signing in bring.

/** Whether he has claimed it, as far as this phone knows. */
export const [isSignInRewardTaken, saveSignInGetReward] = marked('{user}_signInGetReward');

const [, setPutOff] = json('{user}_signIn', {}, isMap);
/** He wants it later. */
export const saveSignData = () => setPutOff({ [dateText()]: true });
