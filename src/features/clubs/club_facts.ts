import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { int, record } from '#/base/record';
import { BlindNewMemberCount, Group, type GroupRole } from '#/model/group';
import { getNewMemberCountTime } from '#/utils/prefs/social';
import { readEach } from '#/utils/read_each';

// Each result is undefined or false if the server doesn't answer.

/** Brings the club's record up to date. Fields that only lists fill in stay as they are. */
export async function loadClub(club: Group): Promise<boolean> {
  const answer = await cornerAction.doGetCornerInfo(club.gid ?? 0);
  const news = answer.read((about) => !!Group.fromJson(about).gid && about);
  if (news) club.takeOver(news);
  return !!news;
}

/** Whether the user belongs to a club, and with which role. `uid`: the same for another user. */
export async function standingIn(gid: number, uid?: number) {
  const answer = await blindBarAction.isMember(gid, { uid });
  return answer.read(({ member, role }) => ({ isMember: member === true, role: int(0).read(role ?? 0) as GroupRole }));
}

class RoleOf extends record({ uid: int(0), groupRole: int(0) }) {}

/** The roles of a club's members, by user id. */
export async function rolesIn(gid: number): Promise<Map<number, GroupRole> | undefined> {
  const roles = (await cornerAction.doGetGroupRole(gid)).read(({ list }) => readEach(list, RoleOf));
  return roles && new Map(roles.map(({ uid, groupRole }) => [uid, groupRole]));
}

/** How many have applied since the user last opened the applications of any club. */
export async function newMemberCountOf(gid: number): Promise<number | undefined> {
  const answer = await blindBarAction.queryGroupMemberJoinCount(gid, getNewMemberCountTime() ?? 0);
  return answer.read((told) => BlindNewMemberCount.fromJson(told).count);
}
