import { blindBarAction } from '#/api/blind_bar_action';
import { int } from '#/base/record';
import { BlindNewMemberCount, type GroupRole } from '#/model/group';
import { getNewMemberCountTime } from '#/utils/prefs/social';

interface Standing {
  isMember: boolean;
  role: GroupRole;
}

/** What somebody is to a club, the user himself unless told otherwise. Nothing where the server doesn't say. */
export async function standingIn(gid: number, uid?: number): Promise<Standing | undefined> {
  const answer = await blindBarAction.isMember(gid, { uid });
  return answer.read(({ member, role }) => ({ isMember: member === true, role: int(0).read(role ?? 0) }));
}

/** Who has asked to join since the user last looked. */
export async function newMembersOf(gid: number): Promise<BlindNewMemberCount | undefined> {
  const answer = await blindBarAction.queryGroupMemberJoinCount(gid, getNewMemberCountTime() ?? 0);
  return answer.read((data) => BlindNewMemberCount.fromJson(data));
}
