import { toastNoAnswer } from '#/api/request';
import { here, nav, type Route } from '#/base/navigation';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { standingIn } from '#/features/clubs/club_facts';
import type { GroupMembers } from '#/features/clubs/group_members';
import { removeMember, setRole } from '#/features/clubs/manage_members';
import { GroupRole } from '#/model/group';
import { UserInfo } from '#/model/user';
import type { CornerUser } from '#/model/user_base';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Shows what the owner of a club can do about a member. The sheet closes once one of it has worked. */
export async function manageMember(members: GroupMembers, member: CornerUser) {
  const gid = members.group.gid ?? 0;
  const user = UserInfo.fromUserBase(member);
  const isHere = here();
  const standing = await ShowProgressHud.during(standingIn(gid, user.id));
  if (!isHere()) return;
  if (!standing) return toastNoAnswer();
  const isAdministrator = standing.role === GroupRole.administrator;

  const finish = (sheet: Route) => {
    nav.remove(sheet);
    void members.refresh();
  };
  const appoint = async (sheet: Route) => {
    if (!(await setRole(gid, user, isAdministrator ? GroupRole.member : GroupRole.administrator))) return;
    finish(sheet);
    showToastWidget('设置成功');
  };
  const remove = async (sheet: Route) => {
    if (!(await showConfirmDialog({ title: '确定移除该成员吗？', destructive: true }))) return;
    if (await removeMember(gid, user)) finish(sheet);
  };
  await showBottomPop({
    tips: user.nick,
    items: [
      { title: isAdministrator ? '取消管理员' : '设为管理员', callback: appoint },
      { title: '踢出', callback: remove },
    ],
  });
}
