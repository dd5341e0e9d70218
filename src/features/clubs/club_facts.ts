import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { learn } from '#/base/learn';
import { int, record } from '#/base/record';
import { BlindNewMemberCount, Group, type GroupRole } from '#/model/group';
import { getNewMemberCountTime } from '#/utils/prefs/social';
import { readEach } from '#/utils/read_each';

/** Fills in what the server knows of a club. What only lists tell of it stays. False where the server doesn't say. */
export async function learnClub(club: Group, coming = blindBarAction.getBlindBarInfo(club.gid ?? 0)): Promise<boolean> {
  let isTold = false;
  await learn(club, coming, (answer) => {
    const news = answer.read((about) => !!Group.fromJson(about).gid && about);
    isTold = !!news;
    if (news) club.takeOver(news);
  });
  return isTold;
}

interface Standing {
  isMember: boolean;
  role: GroupRole;
}

/** What somebody is to a club, the user himself unless told otherwise. Nothing where the server doesn't say. */
export async function standingIn(gid: number, uid?: number): Promise<Standing | undefined> {
  const answer = await blindBarAction.isMember(gid, { uid });
  return answer.read(({ member, role }) => ({ isMember: member === true, role: int(0).read(role ?? 0) }));
}

class RoleOf extends record({ uid: int(0), groupRole: int(0) }) {}

/** Who has a role in a club, by user id. */
export async function rolesIn(gid: number): Promise<Map<number, GroupRole> | undefined> {
  const roles = (await cornerAction.doGetGroupRole(gid)).read(({ list }) => readEach(list, RoleOf));
  return roles && new Map(roles.map(({ uid, groupRole }) => [uid, groupRole]));
}

/** Who has asked to join since the user last looked. */
export async function newMembersOf(gid: number): Promise<BlindNewMemberCount | undefined> {
  const answer = await blindBarAction.queryGroupMemberJoinCount(gid, getNewMemberCountTime() ?? 0);
  return answer.read((data) => BlindNewMemberCount.fromJson(data));
}
