/*
 * Checks how the club requests spread their arguments over address, query and body, first with a
 * session and then without one. The same calls appear in both groups where the login matters, so
 * the pairs show what drops out.
 */
import { blindBarAction } from './blind_bar_action';
import { expectRequests, me } from './expect_requests';

/** Every one of them has the session in its query. */
const post = (path: string) => `POST /api/corner/${path}?sid=my-session`;
/**
 * Creating sends these three fields with an empty location, updating sends them with the `gid` and
 * no location.
 */
const club = { name: '春', portrait: 'http://a/b.png', desc: '花' };

// Logged out, `sid` is missing from the query but joining is still posted. `isMember(3)` falls
// back on the user's own id and gives null without one, while an explicit uid 7 goes through. With
// no uid, `doGetUserHasGroup` leaves out `group_type` along with `owner`.
expectRequests({
  loggedIn: [
    [() => blindBarAction.getMyBlindDateBar(0, 10), post('my_corner'), { start: 0, size: 10 }],
    [() => blindBarAction.getMineBlindDateBar(20, 7), post('my_corner'), { start: 20, size: 20, other_uid: 7 }],
    [() => blindBarAction.getAttentionBlindDateBar(20), post('follow_corner'), { start: 20, size: 20 }],
    [() => blindBarAction.getRecommendList(0), post('my_recommend'), { start: 0, timestamp: 0, size: 20, type: 1 }],
    [() => blindBarAction.createCheck(), 'GET /api/corner/create_check?sid=my-session'],
    [() => blindBarAction.create(club.name, club.portrait, club.desc), post('create'), { ...club, location: '' }],
    [() => blindBarAction.update(3, club.name, club.portrait, club.desc), post('update'), { gid: 3, ...club }],
    [() => blindBarAction.join(3), post('apply/join'), { gid: 3 }],
    [() => blindBarAction.getMemberRequestList(3, 2), 'GET /api/corner/apply/list?gid=3&page=2&sid=my-session'],
    [
      () => blindBarAction.updateApply(3, 1, 9, [7, 8]),
      post('update_apply'),
      { corner_id: 3, state: 1, owner: 9, ul: [7, 8] },
    ],
    [() => blindBarAction.queryGroupMemberJoinCount(3, 5), post('query_count'), { corner_id: 3, apply_time: 5 }],
    [() => blindBarAction.isMember(3), `GET /api/group/ismember?gid=3&uid=${me.id}&group_type=1&sid=my-session`],
    [() => blindBarAction.doGetUserHasGroup(7), 'GET /api/corner/is_member?owner=7&group_type=1&sid=my-session'],
    [() => blindBarAction.setRole(7, 2, 3), post('set_role'), { target_uid: 7, group_role: 2, gid: 3, group_type: 1 }],
  ],
  loggedOut: [
    [() => blindBarAction.doGetUserHasGroup(), 'GET /api/corner/is_member'],
    [() => blindBarAction.isMember(3, { uid: 7 }), 'GET /api/group/ismember?gid=3&uid=7&group_type=1'],
    [() => blindBarAction.isMember(3), null],
    [() => blindBarAction.join(3), 'POST /api/corner/apply/join', { gid: 3 }],
  ],
});
