/*
 * Checks the requests behind `userAction`: profiles, message checks, evaluations, standing,
 * decorations and reports. The constants hold the paths and body parts that several cases share,
 * and `reported` builds a report from the few fields a case is about. `expectRequests` then takes
 * the cases in two lists, for a logged-in user and for nobody, since the same call may send less,
 * or nothing, without a session. What the methods make of the answers isn't compared here.
 */
import { expectRequests, me, now } from '#/api/expect_requests';
import { Gender } from '#/model/gender';
import { ReportModel } from '#/model/report';
import { userAction } from './user_action';

/**
 * The user as whom the logged-in cases run. Their id is expected as `from_uid` and in the query of
 * profile updates.
 */
const { id, session } = me;
/**
 * Both keys carry the same value, 'my-session', so a case can tell `sid` from `session` only by
 * the key in the expected body or query.
 */
const sid = session;
const check = 'POST /api/user/message/check';
/**
 * Only a prefix, completed by the cases with /add, /page, /stat_page, /can_eval or /score, whereas
 * `check` and `report` are whole. The label list has a path of its own and is a GET.
 */
const evaluation = 'POST /api/user/evaluation/matchmaker';
const report = 'POST /api/user/profile/report';
/**
 * What `doGetCurrentUserInfo` sends when no parts are asked for: the flags go out as 0 and aren't
 * left out.
 */
const flags = { guard_flag: 0, guard_list_flag: 0, weekly_gift_rank_flag: 0 };
/**
 * The Swedish locale writes a date as 2024-01-31 09:05:00, in the local time zone, which is the
 * form expected of `dateTimeText`. The check cases match only if the clock reads `now` when the
 * request is built.
 */
const send_time = new Date(now).toLocaleString('sv');

/**
 * Common to the expected reports. `reported` puts the same id and text into the form, so the two
 * must change together.
 */
const complaint = { session, to_uid: 7, content: '骂人' };
/**
 * What a report without pictures or amount adds by default. The fraud case can't use it: its
 * amount of 100 turns `unforced` into 1.
 */
const plain = { photo_list: [], unforced: 0 };
/**
 * `about` is spread last and can override the defaults. Leaving out `unforced` passes undefined,
 * for which `reportBack` takes its own default of 0.
 */
const reported = (about: Partial<ReportModel>, unforced?: number) =>
  userAction.reportBack(new ReportModel({ toUid: 7, content: '骂人', ...about }), { unforced });

// Rows are read as call, method with path and query, then body; a row without a body expects none,
// as when `doCreate` has neither portrait nor gender. A bare undefined travels as null
// (`target_id`), while values dropped by `given`, `filled` or `when` leave no key. Logged out, the
// message check loses `sid`, `session` and `from_uid`, and its ids of 0 and empty room id vanish
// as well. `doGetCurrentUserInfo` still works there because the caller passes the session. Null
// expects no request: `required` or `inSession` stops it.
expectRequests({
  loggedIn: [
    [
      () => userAction.doGetOtherUserInfo(7, { loadLiveInfo: 1, guardFlag: 1 }),
      'POST /api/user/profile/other_info',
      { uid: 7, guard_flag: 1, isxq: 1, weekly_gift_rank_flag: 0, is_online: 0, guard_list_flag: 0 },
    ],
    [() => userAction.doSearchUserInfo('晓'), 'POST /api/user/profile/info/search', { sid, search: '晓' }],
    [() => userAction.doUpdate(id, { nick: '晓' }), `PUT /api/user/profile/info/set?uid=${id}`, { nick: '晓' }],
    [
      () => userAction.doCreate(id, 1, 'http://a/b.png'),
      `POST /api/user/profile/info/set?uid=${id}`,
      { portrait: 'http://a/b.png', ai_gender: 1 },
    ],
    [() => userAction.doCreate(id, undefined, ''), `POST /api/user/profile/info/set?uid=${id}`],
    [
      () => userAction.doSelectSex(id, Gender.male, '晓', '1990-01-01', '未婚', 'http://a/b.png'),
      `POST /api/user/profile/info/set?uid=${id}`,
      {
        ...{ gender: 2, nick: '晓', birth: '1990-01-01', marriage_status: '未婚', portrait: 'http://a/b.png' },
        invite: 1,
      },
    ],
    [
      () => userAction.doSelectSex(id, Gender.female, '晓', '', '', ''),
      `POST /api/user/profile/info/set?uid=${id}`,
      { gender: 1, nick: '晓', invite: 1 },
    ],
    [
      () => userAction.doModifyGender(7),
      'POST /api/user/profile/matchmaker/modify_gender',
      { dst_uid: 7, sid, session },
    ],
    [() => userAction.doGetRandomNickname(Gender.female), 'GET /api/user/profile/randomnick?gender=1'],
    [() => userAction.doBatchGetOnlineStatus([7, 8]), 'POST /api/user/account/user_status', { uidl: [7, 8] }],
    [() => userAction.doBatchGetDistance([7]), 'POST /api/user/account/get/distance', { other_list: [7] }],
    [
      () => userAction.doBatchQueryUserBanned([7, 8]),
      'POST /api/user/profile/query_black',
      { sid, session, target_uids: [7, 8] },
    ],
    [() => userAction.doGetBindData(), 'GET /api/crm/get_bind?sid=my-session&from=app'],
    [() => userAction.doGetServerTimestampInSeconds(), 'POST /api/user/profile/get_server_time', { sid }],

    [
      () =>
        userAction.doCheckMessage('text', '你好', 'three_room', {
          ...{ roomId: 'r1', liveId: 'l1', roomCreatorId: 9, toUserId: 7, groupId: 3, msgToken: 't', sceneType: 2 },
        }),
      check,
      {
        ...{ sid, session, from_uid: id, black_box: null, check_type: 1, content: '你好', send_time },
        ...{ scene: 'three_room', scene_type: 2, source: 'active', msg_type: 'text', like_flag: 0, red_flag: 0 },
        ...{ inno_msg_scene: 0, card_flag: 0, to_uid: 7, group_id: 3, room_id: 'r1', action_token: 'token of r1' },
        ...{ live_id: 'l1', owner_uid: 9, msg_token: 't', say_hello_scene: 0 },
      },
    ],
    [() => userAction.doEnterMessagesType(), 'POST /api/user/message/enter_message_type', { sid }],
    [
      () => userAction.fetchTargetUserPersonInfoData(1, 7),
      'POST /api/user/message/other/info',
      { gprs: 1, targetId: 7 },
    ],
    [() => userAction.doSendDynamicTips(), 'POST /api/user/message/send_latest_feed', { target_id: null }],

    [
      () =>
        userAction.doAddMatchmakerEvaluation(9, {
          ...{ type: 1, opportunity: 2, liveId: 'l1', linkDuration: 60 },
          ...{ content: '好', labelIds: ['3'], gender: Gender.male },
        }),
      `${evaluation}/add`,
      {
        ...{ uid: 9, type: 1, opportunity: 2, live_id: 'l1', link_duration: 60, content: '好', label_id_list: ['3'] },
        evaluation_gender: 2,
      },
    ],
    [() => userAction.doGetEvaluationDetail(0, 20), `${evaluation}/page`, { page_index: 0, page_size: 20, type: 0 }],
    [() => userAction.doMatchmakerEvaluatesHistory(1, 20), `${evaluation}/stat_page`, { page_index: 1, page_size: 20 }],
    [() => userAction.doQueryCanEval(9), `${evaluation}/can_eval`, { uid: 9 }],
    [() => userAction.doGetMatchMakerScore(9), `${evaluation}/score`, { uid: 9 }],
    [() => userAction.doGetEvaluationLabelList(), 'GET /api/user/evaluation/label/list?sid=my-session'],

    [() => userAction.doGetUserLevelInfo(), 'GET /api/user/level/detail?sid=my-session'],
    [() => userAction.doGetHostTask(), 'POST /api/user/profile/matchmaker/search', { session }],
    [() => userAction.dopPartinSignTask(), 'GET /api/user/activity/partin_sign_task?sid=my-session'],
    [
      () => userAction.doGetCurrentUserActivityResource('live'),
      'GET /api/user/activity/resource_get?sid=my-session&scene=live',
    ],
    [
      () => userAction.doGetOtherUserActivityResource(7, 'live'),
      'GET /api/user/activity/resource_get?sid=my-session&other_uid=7&scene=live',
    ],
    [() => userAction.doCheckUserInGroup(9), 'GET /api/user/relation/is_group?sid=my-session&ids=9'],
    [() => userAction.fetchSetFriendGiftData(), 'GET /api/gift/close_friend/list?sid=my-session'],
    [() => userAction.fetchSelectedGiftData(), 'GET /api/user/relation/get_close_friend_gift?sid=my-session'],
    [
      () => userAction.fetchSelectedGiftData({ otherUid: 7 }),
      'GET /api/user/relation/get_close_friend_gift?sid=my-session&other_uid=7',
    ],
    [() => userAction.submitFriendGiftData(5), 'POST /api/user/relation/set_close_friend_gift', { sid, gift_id: 5 }],
    [
      () => userAction.doSupervisorOperate('prohibit', 9, { tips: '无' }),
      'POST /api/user/profile/supervisor_op_user',
      { sid, session, op_type: 'prohibit', to_uid: 9, op_param: { tips: '无' } },
    ],
    [
      () => reported({ reportScene: 1, liveId: 'l1', roomId: 'r1', owner: 9, pos: 2, description: '又骂' }, 1),
      report,
      {
        ...{ ...complaint, report_scene: 1, live_id: 'l1', room_id: 'r1', owner: 9, pos: 2 },
        ...{ photo_list: [], description: '又骂', unforced: 1 },
      },
    ],
    [() => reported({ reportScene: 1, roomId: 'r1' }), report, { ...complaint, report_scene: 1, ...plain }],
    [
      () => reported({ reportScene: 3, groupId: 3, groupOwner: 9 }),
      report,
      { ...complaint, report_scene: 3, group_id: 3, group_owner: 9, ...plain },
    ],
    [() => reported({ reportScene: 3, groupId: 3 }), report, { ...complaint, report_scene: 3, ...plain }],
    [
      () => reported({ reportScene: 5, feedId: '55' }),
      report,
      { ...complaint, report_scene: 5, feed_id: 55, ...plain },
    ],
    [
      () => reported({ reportScene: 6, commentId: 66 }),
      report,
      { ...complaint, report_scene: 6, comment_id: 66, ...plain },
    ],
    [
      () =>
        reported({ reportScene: 2, amount: 100, contact: '微信', fraudContent: ['骗钱'], transferPhotoList: ['p'] }),
      report,
      {
        ...{ ...complaint, report_scene: 2, photo_list: [], unforced: 1, amount: 100, contact: '微信' },
        ...{ third_part_contact: '', transfer_photo_list: ['p'], fraud_content: ['骗钱'] },
        third_part_chat_photo_list: [],
      },
    ],
  ],
  loggedOut: [
    [
      () => userAction.doGetCurrentUserInfo('new', ''),
      'POST /api/user/profile/info',
      { session: 'new', sid: 'new', ...flags },
    ],
    [
      () => userAction.doGetCurrentUserInfo('new', 'login', { guardFlag: 1, guardListFlag: 1, weeklyGiftRankFlag: 1 }),
      'POST /api/user/profile/info',
      { session: 'new', sid: 'new', guard_flag: 1, guard_list_flag: 1, weekly_gift_rank_flag: 1, source: 'login' },
    ],
    [
      () => userAction.doCheckMessage('text', '1', 'private', { toUserId: 0, groupId: 0, roomId: '' }),
      check,
      {
        ...{ black_box: null, check_type: 1, content: '1', send_time, scene: 'private', scene_type: 1 },
        ...{ source: 'active', msg_type: 'text', like_flag: 0, red_flag: 0, inno_msg_scene: 0, card_flag: 0 },
        ...{ msg_token: '', say_hello_scene: 0 },
      },
    ],
    [() => userAction.doCheckUserInGroup(9), 'GET /api/user/relation/is_group'],
    [() => userAction.doBatchQueryUserBanned([7]), null],
    [() => userAction.doGetUserLevelInfo(), null],
    [() => reported({}), null],
  ],
});
