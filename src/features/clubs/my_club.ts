import { untilDone, untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { type Group, GroupRole } from '#/model/group';
import { rolesIn } from './club_facts';
import { CornerManager } from './club_manager';

/** The club into which the user can share rooms: the first of their clubs, then the one whose chat was opened last. */
export function setMyClub(club: Group, roles: ReadonlyMap<number, GroupRole>) {
  const app = Dadavav.instance;
  app.myCorner = club;
  app.myCornerRole = roles.get(app.currentLogonUser?.id ?? 0) ?? GroupRole.member;
}

/** At the start of the app. */
export async function loadMyClub() {
  await untilDone(thisLogin(), () => CornerManager.instance.loadCornerList());
  const [club] = CornerManager.instance.cornerList;
  if (!club) return;
  const roles = await untilTold(thisLogin(), () => rolesIn(club.gid ?? 0));
  if (roles) setMyClub(club, roles);
}
