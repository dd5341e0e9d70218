import { untilDone, untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { GroupRole, JoinFlag } from '#/model/group';
import { rolesIn } from './club_facts';
import { CornerManager } from './club_manager';

/** Until the user opens another, the first of his clubs is the one that the app has to do with. */
export async function loadMyClub() {
  const app = Dadavav.instance;
  await untilDone(thisLogin(), () => CornerManager.instance.loadCornerList());
  if (app.currentImScreenGroup) return;
  const [club] = CornerManager.instance.cornerList;
  app.myCorner = club;
  app.myCornerRole = GroupRole.member;
  app.cornerRoleMap = new Map();
  if (!club?.gid) return;
  club.joinFlag = JoinFlag.member;
  const { gid } = club;
  const roles = await untilTold(thisLogin(), () => rolesIn(gid));
  if (!roles || app.myCorner !== club || app.currentImScreenGroup) return;
  app.cornerRoleMap = roles;
  app.myCornerRole = roles.get(app.currentLogonUser?.id ?? 0) ?? GroupRole.member;
}
