/*
 * Tests following and leaving a host's fan group through a room's follows controller, with the
 * group's requests mocked. Each test begins with a visit that enters the room and loads the whole
 * list. The tests then check that membership, total and rows change together, that leaving closes
 * only the group's own list, and that the membership popup loads the group.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { nav, showDialog } from '#/base/navigation';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

const [HOST, ME] = [1, 7];

async function visit() {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
  const services = testServices();
  vi.spyOn(groupAction, 'operateGroup').mockResolvedValue(true);
  const pages = [
    [{ uid: 3 }, { uid: 4 }],
    [{ uid: 4 }, { uid: 5 }],
  ];
  // The answer's page is the last page there is, so the list asks for page 2 after page 1 and then
  // stops. User 4 is on both pages but must appear once.
  vi.spyOn(groupAction, 'getFollowsUserList').mockImplementation(
    async (_host, page) => new ApiResponse(0, '', { users: pages[page - 1], total_num: 3, page: 2 }),
  );
  const room = await enteredRoom({ owner: HOST });
  room.actionAgent.enter({ is_follow: false });
  const { memberList } = room.follows;
  await memberList.refresh();
  await memberList.more();
  const state = () => [room.follows.isMember, memberList.total, memberList.rows.map(({ id }) => id)];
  return { room, state, said: services.said };
}

test('who follows the host, here or elsewhere, is in the fan group once', async () => {
  const { room, state, said } = await visit();
  expect(state()).toEqual([false, 3, [3, 4, 5]]);
  // Two calls at once, as from a double tap, must add the user once: the total goes from 3 to 4,
  // not 5.
  await Promise.all([room.follows.handleAddFollows(), room.follows.handleAddFollows()]);
  expect(state()).toEqual([true, 4, [3, 4, 5, ME]]);
  // A repeated follow finds the state already set, and the follow of user 3 is ignored because
  // that isn't the host.
  await friendAction.doPostFollowWithUserId(HOST); // on the host's card
  await friendAction.doPostFollowWithUserId(3);
  expect(state()).toEqual([true, 4, [3, 4, 5, ME]]);
  await friendAction.doPostCancleFollowWithUserId(HOST);
  expect(state()).toEqual([false, 3, [3, 4, 5]]);
  await room.follows.handleAddFollows();
  // The user has joined twice by now, but the room is told once in each visit.
  expect(said.filter(([kind]) => kind === 'joinHostGroup')).toHaveLength(1);
});

test('leaving the group closes its list, and no other dialog', async () => {
  const { room } = await visit();
  await room.follows.handleAddFollows();
  void nav.pushView('the room');
  const page = nav.current;
  void room.follows.handleJumpToFollowsList();
  await vi.waitFor(() => expect(nav.current === page).toBe(false));
  await room.follows.handleDeleteFollows();
  expect(nav.current === page).toBe(true);

  // The list is already closed here, so leaving again must not take this dialog for it.
  void showDialog('something else');
  const dialog = nav.current;
  await room.follows.handleAddFollows();
  await room.follows.handleDeleteFollows();
  expect(nav.current === dialog).toBe(true);
});

test('opening the memberships loads the fan group, which is on their second page', async () => {
  const { follows } = (await visit()).room;
  // The visit has loaded the list already. Without clearing those calls the expectation below
  // would pass at once.
  vi.mocked(groupAction.getFollowsUserList).mockClear();
  void follows.handlePrivateVipLiveRoomBtnTap();
  await vi.waitFor(() => expect(groupAction.getFollowsUserList).toHaveBeenCalled());
});
