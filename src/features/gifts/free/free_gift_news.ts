import { activityAction } from '#/api/activity_action';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { prompt } from '#/features/room/prompt';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { newUserMaleShowGift, saveNewUserMaleShowGift } from '#/utils/prefs/new_user';
import { daysSince } from '#/utils/time_util';
import { showNewUserMaleGiftPop, showRewardGiftReceivedDialog } from './free_gift_pops';

/** Users are new for so many days after their registration. */
const DAYS = 3;

/** Grants free gifts to a new man who opens the message tab. True if there were any. */
export async function enterMessageTabShowReward(): Promise<boolean> {
  const { isNewUserCanGetGift, taskCenterTaskABModel } = DorvZTConfigManager.instance;
  const { gender, registerTime } = Dadavav.instance.currentLogonUser ?? {};
  const isNewMan = isNewUserCanGetGift && gender !== Gender.female && !!registerTime && daysSince(registerTime) <= DAYS;
  if (!isNewMan || taskCenterTaskABModel?.onoff || !newUserMaleShowGift()) return false;
  const answer = await activityAction.doGetNewUserMaleReward();
  const count = answer.read(({ num }) => Number(num));
  if (!count || count < 0) return false;
  saveNewUserMaleShowGift();
  prompt(() => void showNewUserMaleGiftPop(count));
  return true;
}

/** A woman has answered the gift of a new man. Both are told. */
export function updateFemaleGetGiftsProgress() {
  emiter.emit('update_male_msg_state');
  if (Dadavav.instance.currentLogonUser?.gender === Gender.female) void showRewardGiftReceivedDialog();
}
