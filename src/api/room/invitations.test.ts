import { expectRequests, me } from '#/api/expect_requests';
import { roomAction } from '#/api/room_action';
import { Gender } from '#/model/gender';

const { session } = me;
const sid = session;
const invite = 'POST /api/room/invite';
const extra = { source: 'active' };

expectRequests({
  loggedIn: [
    [
      () => roomAction.doSendInvite('l1', 7, 'card', extra, 'r1', { maleGuestUserId: 8 }),
      `${invite}/submit`,
      {
        ...{ sid, session, live_id: 'l1', uids: [7], source: 'card', male_guest_id: 8, extra },
        action_token: 'token of r1',
      },
    ],
    [
      () => roomAction.doSendInviteBatch('l1', [7, 8], 'friend', extra, 5),
      `${invite}/submit`,
      { sid, session, live_id: 'l1', uids: [7, 8], source: 'friend', female_guest_id: 5, extra, action_token: '' },
    ],
    [() => roomAction.doSendInviteBatch('l1', [], 'friend', extra), null],
    [
      () => roomAction.doSyncInvitePopupData(9, 2, 'active'),
      `${invite}/pop_sync`,
      { sid, session, inviter: 9, action: 2, source: 'active' },
    ],
    [() => roomAction.doRejectInvitePopupData(30), `${invite}/reject/report`, { sid, session, close_time: 30 }],
    [
      () => roomAction.doGetRecommendRoomInviteUsers(0, null, null, [], 5, null),
      `${invite}/recommend_list`,
      { start: 0, size: 100, timestamp: 5, type: 0, room_id: '', room_type: '', action_token: '' },
    ],
    [
      () => roomAction.doGetRecommendRoomInviteUsers(100, 'r1', 'LIVE', ['s1', 's2'], 5, 2),
      `${invite}/recommend_list`,
      {
        ...{ start: 100, size: 100, timestamp: 5, type: 2, room_id: 'r1', room_type: 'LIVE' },
        ...{ stream_ids: ['s1', 's2'], action_token: 'token of r1' },
      },
    ],
    [() => roomAction.doGetFansInviteUsers(3, 2), `${invite}/fans_list`, { page: 2, size: 100, key_level: 3 }],
    [
      () => roomAction.doGetJoinedLiveInviteUsers(1, 3, 5),
      `${invite}/link_mine_list`,
      { gender: 1, size: 100, timestamp: 5, key_level: 3 },
    ],
    [
      () => roomAction.doGetFriendsInviteUsers(3, 100, 5),
      `${invite}/friend_list`,
      { start: 100, size: 100, timestamp: 5, key_level: 3 },
    ],
    [
      () => roomAction.doGetPreparApprenticeUsers(2, 1),
      'POST /api/user/matchmaker/free_link_list',
      { sid, page: 2, size: 100, state: 1 },
    ],
    [
      () => roomAction.doSendAutoInvite('l1', Gender.male, 'r1'),
      `${invite}/auto`,
      { sid, session, live_id: 'l1', gender: 2, audience_num: 0, action_token: 'token of r1' },
    ],
    [
      () => roomAction.doSetAutoInviteSwitchStatus('l1', 1, 0),
      `${invite}/switch/set`,
      { sid, live_id: 'l1', male_switch: 0, female_switch: 1 },
    ],
    [() => roomAction.doGetAutoInviteSwitchStatus('l1'), `${invite}/switch/query`, { sid, live_id: 'l1' }],
  ],
});
