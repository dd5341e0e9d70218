import { expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { groupAction } from '#/api/group_action';
import type { Route } from '#/base/navigation';
import { GroupRole } from '#/model/group';
import { UserInfo } from '#/model/user';
import { as, world } from '../../../sandbox/test_services';
import { ClubManagement } from './club_management';
import { ShowUserMessageModalType, UserCard } from './user_card';

const [CLUB, OWNER, ME, OTHER] = [3001, 100001, 100023, 100024];
const { member, administrator, owner } = GroupRole;

test.each<[who: string, mine: GroupRole, theirs: GroupRole, offered: string[], isTold?: boolean]>([
  ['its owner about a member', owner, member, ['禁言', '踢出本吧', '设为管理员']],
  ['its owner while nobody tells who is silenced', owner, member, ['禁言', '踢出本吧', '设为管理员'], false],
  ['its owner about an administrator', owner, administrator, ['禁言', '踢出本吧', '取消管理员']],
  ['an administrator about a member', administrator, member, ['禁言']],
  ['an administrator about another one', administrator, administrator, []],
  ['a member about another one', member, member, []],
])('what can be done in a club by %s', async (_who, mine, theirs, offered, isTold = true) => {
  if (!isTold) vi.spyOn(groupAction, 'getForbidList').mockResolvedValue(new ApiResponse(-1));
  const id = mine === owner ? OWNER : ME;
  as({ id, gender: 2 });
  const { members } = world.clubs.find(({ gid }) => gid === CLUB) ?? {};
  if (mine !== owner) members?.set(id, mine);
  members?.set(OTHER, theirs);
  const place = { groupId: CLUB, showUserMessageModalType: ShowUserMessageModalType.Corner };
  const card = new UserCard({} as Route, new UserInfo({ id: OTHER }), undefined, place);
  const management = new ClubManagement(card);
  onTestFinished(() => management.end());
  const told = vi.spyOn(management, 'update');
  management.begin();
  await vi.waitFor(() => expect(told).toHaveBeenCalled());
  expect(management.choices.map(({ title }) => title)).toEqual(offered);
});
