import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { Act } from '#/control/act';
import {
  trackDynamicV2Xiangqingguanzhu,
  trackDynamicV2Xiangqingnosense,
  trackDynamicV2Xiangqingrepot,
} from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { ReportModel } from '#/model/report';
import { getBlockedDynamicUserIds, setBlockedDynamicUserIdList } from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The ids of all authors whose moments the user has hidden. */
    dynamic_block_user: readonly string[];
  }
}

// What a reader can do about the author of a moment.

/** `from` is the page with the button. */
export const authorFollows = new Act(
  async (moment: DynamicInfo, from: string) => {
    if (!(await friendAction.doPostFollowWithUserId(moment.user?.id))) return;
    moment.followedUser = true;
    showToastWidget('关注成功');
    void dynamicAction.doSetIntergralSumFollow(moment.id).then(() => trackDynamicV2Xiangqingguanzhu(from));
  },
  { to: ({ user }) => user?.id },
);

/** Only on this phone: the server doesn't know of it. */
export function hideAuthor({ user }: DynamicInfo) {
  const hidden = [...new Set([...getBlockedDynamicUserIds(), String(user?.id)])];
  setBlockedDynamicUserIdList(hidden);
  emiter.emit('dynamic_block_user', hidden);
  showToastWidget('已过滤掉该用户的动态');
  trackDynamicV2Xiangqingnosense();
}

const reports = new Act(
  ({ id, user }: DynamicInfo) =>
    userAction.reportBack(new ReportModel({ toUid: user?.id ?? 0, reportScene: 5, feedId: id })),
  { to: ({ id }) => id },
);

export async function reportMoment(moment: DynamicInfo) {
  const answer = await reports.run(moment);
  if (!answer) return;
  if (answer.errorCode === 0) showToastWidget('感谢您的反馈');
  else toastFailure(answer);
  trackDynamicV2Xiangqingrepot();
}
