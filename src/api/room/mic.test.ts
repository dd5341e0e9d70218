import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { expectRequests, me } from '#/api/expect_requests';
import { Fetcher } from '#/api/fetcher';
import { roomAction } from '#/api/room_action';

const { session } = me;
const sid = session;
const action_token = 'token of r1';
const room = { room_id: 'r1', session, live_id: 'l1' };
const again = { republish: true, republishStreamId: 's1' };

expectRequests({
  loggedIn: [
    [
      () => roomAction.doRequestJoinLive('r1', 'l1', true),
      'POST /api/room/live/link_apply',
      { ...room, repub: 0, positive: 1, action_token },
    ],
    [
      () => roomAction.doRequestJoinLive('r1', 'l1', false, again),
      'POST /api/room/live/link_apply',
      { ...room, stream_id: 's1', repub: 1, positive: 0, action_token },
    ],
    [
      () => roomAction.doConfirmJoinLive('r1', 'l1', { republishStreamId: '' }),
      'POST /api/room/live/confirm_link',
      { ...room, repub: 0, action_token },
    ],
    [
      () => roomAction.doConfirmJoinLive('r1', 'l1', again),
      'POST /api/room/live/confirm_link',
      { ...room, stream_id: 's1', repub: 1, action_token },
    ],
    [
      () => roomAction.doEndLink('r1', 'l1', 's1'),
      'POST /api/room/live/end_link',
      { room_id: 'r1', live_id: 'l1', stream_id: 's1', repub: 0, session, action_token },
    ],
    [
      () => roomAction.continueLink('l1', 's1', 9, 'r1'),
      'POST /api/room/live/continue_link',
      { live_id: 'l1', stream_id: 's1', owner: 9, action_token },
    ],
    [
      () => roomAction.getRoomRequestJoinLiveList('l1'),
      'POST /api/play/live/player/apply?sid=my-session',
      { live_id: 'l1' },
    ],
    [
      () => roomAction.doBehavior('add', 'l1', 1),
      'POST /api/play/live/player/behavior?sid=my-session',
      { other_uid: null, behavior: 1, live_id: 'l1', op: 'add' },
    ],
    [
      () => roomAction.doGetJoinLiveInvitationList(),
      'POST /api/room/invite/record_list',
      { sid, session, size: 30, timestamp: 0 },
    ],
    [() => roomAction.doGetUserLinkStatus(7), 'GET /api/room/live/link_card/user_status?sid=my-session&user_id=7'],
    [
      () => roomAction.getLinkUserList(1, 5),
      'POST /api/room/link/mine/list?sid=my-session',
      { gender: 1, size: 20, timestamp: 5 },
    ],
  ],
});

test.each([
  ['goes back to his seat', { republish: true }, 2],
  ['comes to a free mic', { isFree: true }, 2],
  ['comes to the mic, and may pay for it', {}, 1],
])('where an answer is lost, whoever %s', async (_who, how, times) => {
  const ask = vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(-1));
  await roomAction.doConfirmJoinLive('r1', 'l1', how);
  expect(ask).toHaveBeenCalledTimes(times);
});
