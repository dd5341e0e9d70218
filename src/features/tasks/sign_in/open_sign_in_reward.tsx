import { TaskAction } from '#/api/task_center_action';
import { showDialog, whileHere } from '#/base/navigation';
import { isSignInRewardTaken, saveSignInGetReward } from '#/utils/prefs/sign_in';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { SignInSuccessVipPage } from './sign_in_seven';

const [CLAIMABLE, CLAIMED] = [1, 2];

/** Offers the reward for seven days of signing in, or says why there is none. Links in system messages open it. */
export async function openSignInReward() {
  if (isSignInRewardTaken()) return showToastWidget('您已领取该奖励');
  const data = await whileHere(ShowProgressHud.during(TaskAction.getSignInTaskData()));
  if (!data?.vipReward) return;
  const { rewardStatus } = data.vipReward;
  if (rewardStatus === CLAIMABLE) return void showDialog(<SignInSuccessVipPage data={data} />);
  if (rewardStatus === CLAIMED) saveSignInGetReward();
  showToastWidget(rewardStatus === CLAIMED ? '您已领取该奖励' : '未达到领取条件');
}
