import { blindBarAction } from '#/api/blind_bar_action';
import { groupAction } from '#/api/group_action';
import { toastFailure } from '#/api/request';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { sendPrivateCtrlMessage } from '#/control/message/sending';
import type { GroupRole } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

const TOO_MANY_TODAY = 1029;

/** Makes a member an administrator, or an ordinary member again. If it fails, here and below, the user is told why. */
export async function setRole(gid: number, user: UserInfo, role: GroupRole.member | GroupRole.administrator) {
  const answer = await ShowProgressHud.during(blindBarAction.setRole(user.id, role, gid));
  if (answer.errorCode !== 0) toastFailure(answer);
  return answer.errorCode === 0;
}

/** Removes a member, whose app is told: it closes the club's chat. */
export async function removeMember(gid: number, user: UserInfo): Promise<boolean> {
  const answer = await ShowProgressHud.during(groupAction.doRemoveMember(gid, user.id));
  const { errorCode, errorMsg = '', isUnknown } = answer;
  if (errorCode === 0) {
    void sendPrivateCtrlMessage(PrivateMessageCtrlType.removeFromGroup, user, JSON.stringify({ group_id: gid }));
    showToastWidget('该成员已移除');
  } else if (isUnknown) toastFailure(answer);
  else if (errorCode === TOO_MANY_TODAY) showToastWidget('今日踢出成员数量已满50人，请明天再试！');
  else showToastWidget(`移除成员失败 ${errorMsg}，错误码：${errorCode}`);
  return errorCode === 0;
}
