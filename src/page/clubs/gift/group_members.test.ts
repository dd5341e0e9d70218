import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { groupAction } from '#/api/group_action';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { GiftReceivers } from './group_members';

test('gifts go to others, the last of those who run rooms first, from whichever page; not to who has no id', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 6 });
  const pages = [
    [{ uid: 1 }, { uid: 2, role: 1 }, { uid: 3, role: 1 }],
    [{ uid: 4 }, { nick: '谁' }, { uid: 5, role: 1 }, { uid: 6, role: 1 }],
  ];
  vi.spyOn(groupAction, 'doGetMemberList').mockImplementation(async (_, start) => {
    const at = start / 50;
    return new ApiResponse(0, '', pages[at], { has_more: at === 0 ? 1 : 0 }) as never;
  });
  const members = new GiftReceivers(new Group({ gid: 1 }));
  await members.refresh();
  await members.more();
  expect(members.rows.map(({ uid }) => uid)).toEqual([5, 3, 2, 1, 4]);
});
