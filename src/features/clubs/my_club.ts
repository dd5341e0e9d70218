import { untilDone, untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { type Group, GroupRole } from '#/model/group';
import { rolesIn } from './club_facts';
import { CornerManager } from './club_manager';

interface MyClub {
  /** The club into which the user can share rooms: the first of their clubs, then the one whose chat was opened last. */
  myCorner?: Group;
  myCornerRole: GroupRole;
  /** The club whose chat is open. */
  currentImScreenGroup?: Group;
}

export const myClub: MyClub = { myCornerRole: GroupRole.member };

export function setMyClub(club: Group, roles: ReadonlyMap<number, GroupRole>) {
  myClub.myCorner = club;
  myClub.myCornerRole = roles.get(Dadavav.instance.currentLogonUser?.id ?? 0) ?? GroupRole.member;
}

/** At logout, or when the user no longer belongs to it. */
export const forgetMyClub = () => Object.assign(myClub, { myCorner: undefined, myCornerRole: GroupRole.member });

/** At the start of the app. */
export async function loadMyClub() {
  await untilDone(thisLogin(), () => CornerManager.instance.loadCornerList());
  const [club] = CornerManager.instance.cornerList;
  if (!club) return;
  const roles = await untilTold(thisLogin(), () => rolesIn(club.gid ?? 0));
  if (roles) setMyClub(club, roles);
}
