import { blindBarAction } from '#/api/blind_bar_action';
import { groupAction } from '#/api/group_action';
import { announce, toastFailure } from '#/api/request';
import { Act } from '#/control/act';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { sendPrivateCtrlMessage } from '#/control/message/sending';
import { GroupRole } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { noteRole } from './club_chat';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has changed who belongs to this club, or who has which role there. */
    club_members_changed: number;
  }
}

const CLUB = 1;
const TOO_MANY_TODAY = 1029;
const of = { to: (_gid: number, { id }: UserInfo) => id };

/** Use `setRole`. */
const settingRole = new Act(
  (gid: number, { id }: UserInfo, role: GroupRole) => blindBarAction.setRole(id, role, gid),
  of,
);
/** Use `removeMember`. */
const removing = new Act((gid: number, { id }: UserInfo) => groupAction.doRemoveMember(gid, id, CLUB), of);

/** Makes a member an administrator, or an ordinary member again. Gives whether he is one now. */
export async function setRole(gid: number, user: UserInfo, role: GroupRole.member | GroupRole.administrator) {
  const answer = await ShowProgressHud.during(settingRole.run(gid, user, role));
  if (!answer) return false;
  if (answer.errorCode !== 0) {
    toastFailure(answer);
    return false;
  }
  noteRole(gid, user.id, role);
  announce('club_members_changed', gid);
  return true;
}

/** Throws a member out: his app hears of it, and closes what it shows of the club. */
export async function removeMember(gid: number, user: UserInfo): Promise<boolean> {
  const answer = await ShowProgressHud.during(removing.run(gid, user));
  if (!answer) return false;
  const { errorCode, errorMsg = '', isUnknown } = answer;
  if (errorCode === 0) {
    void sendPrivateCtrlMessage(PrivateMessageCtrlType.removeFromGroup, user, JSON.stringify({ group_id: gid }));
    noteRole(gid, user.id, GroupRole.member); // he may be let in again
    announce('club_members_changed', gid);
    showToastWidget('该成员已移除');
    return true;
  }
  if (isUnknown) toastFailure(answer);
  else if (errorCode === TOO_MANY_TODAY) showToastWidget('今日踢出成员数量已满50人，请明天再试！');
  else showToastWidget(`移除成员失败 ${errorMsg}，错误码：${errorCode}`);
  return false;
}
