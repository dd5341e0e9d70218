import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { LinkCardFrom, newUserGuideAction } from '#/api/new_user_guide';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { areRecommendedGreeted } from '#/features/greetings/greet_recommended';
import { thisLogin } from '#/features/login/this_login';
import { NewUserGuideManager } from '#/features/new_users/new_user_guide_manager';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { showTaskCenterIntroduce } from '#/features/tasks/task_introduction';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { saveTodayIsShowNewUserIntroduceFollow, todayIsShowNewUserIntroduceFollow } from '#/utils/prefs/home';
import { readEach } from '#/utils/read_each';
import { daysSince } from '#/utils/time_util';

/** The user has this card already. */
const CLAIMED = 1405;

/** What the home page shows by itself in a user's first week. */
export async function showFirstDays(user: UserInfo) {
  const { gender, userFlag = 0 } = user;
  if (gender === Gender.female && userFlag & UserFlag.newUser) {
    const isLed = await NewUserGuideManager.showDialogForUserWheat();
    if (!isLed) NewUserGuideManager.setUpAppStartData();
  }
  await checkSignIn();
  await introducePeople(user);
}

/** On the day after the registration, men get a card for the mic and a guide to the task centre. */
export async function checkSignIn() {
  if (Dadavav.instance.currentLogonUser?.gender !== Gender.male || !NewUserGuideManager.todayIsNextDay()) return;
  if (await NewUserGuideManager.isGetLinkCard()) return;
  await giveMicCard();
  await showTaskCenterIntroduce();
}

async function giveMicCard() {
  const answer = await newUserGuideAction.doPostUserGetLinkCard(LinkCardFrom.nextDayLogin);
  if (answer.errorCode === CLAIMED) return;
  if (answer.errorCode !== 0) return toastFailure(answer);
  emiter.emit('refresh_link_card');
  const { showGetMaleCard } = await import('#/features/new_users/mic_cards');
  prompt(() => {
    void showGetMaleCard();
    maidianApi.upload('card_pop_show', 'click');
  });
}

/** Recommends people to follow, once a day from the second day to the seventh. */
async function introducePeople({ registerTime = '' }: UserInfo) {
  const days = daysSince(registerTime);
  if (!(days >= 1 && days <= 6) || !todayIsShowNewUserIntroduceFollow()) return;
  const answer = await loginAction.getLoginIntroduceRecommendFollowUserList();
  const people = answer.readOr([], ({ list }) => readEach(list, UserInfo));
  if (!people.length) return;
  const { showIntroduceFollowDialog } = await import('#/features/new_users/introduce_follow_dialog');
  prompt(() => {
    saveTodayIsShowNewUserIntroduceFollow();
    void showIntroduceFollowDialog(people);
  });
}

/** Tells that the people recommended at the end of the registration were greeted. */
export function showUploadSuccessTip(greeted: readonly UserInfo[]) {
  thisLogin().after(DorvZTConfigManager.instance.showSayHelloSeconds, async () => {
    if (!(await areRecommendedGreeted())) return;
    const { showUploadAvatarSuccessTip } = await import('#/features/new_users/upload_avatar_success_tip');
    if (!RoomAgent.getLatestJoinRoom()) prompt(() => void showUploadAvatarSuccessTip(greeted));
  });
}
