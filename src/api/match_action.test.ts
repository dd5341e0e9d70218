import { expectRequests, me } from './expect_requests';
import { matchAction } from './match_action';

const uid = me.id;

expectRequests({
  loggedIn: [
    [() => matchAction.doJoinPool(), 'GET /api/recommend/join_pool?sid=my-session'],
    [() => matchAction.doPopPool(), 'GET /api/recommend/pop_pool?sid=my-session'],
    [() => matchAction.doStartMatch(true), 'GET /api/recommend/fast_talk_match?sid=my-session&source=user'],
    [() => matchAction.doStartMatch(false), 'GET /api/recommend/fast_talk_match?sid=my-session'],
    [() => matchAction.doMatchInfo(), 'GET /api/recommend/query_fast_talk_times?sid=my-session'],
    [
      () => matchAction.doConfirmMatch(7, undefined, 3),
      'POST /api/recommend/fast_talk_confirm?sid=my-session',
      { to_uid: 7, is_system: null, question_id: 3 },
    ],
    [() => matchAction.doConfirmMatch(0, 1, 3), null],
    [() => matchAction.doMatchRefuse(7), 'POST /api/recommend/fast_talk_refuse?sid=my-session', { to_uid: 7 }],
    [() => matchAction.doCancleMatch(7), 'POST /api/recommend/user/match/cancel?sid=my-session', { uid, to_uid: 7 }],
    [() => matchAction.doGetMatchList(), 'GET /api/recommend/user/match/list?sid=my-session&flag=1'],
    [() => matchAction.doGetMatchUnLockList(), 'GET /api/recommend/user/match/unlock/list?sid=my-session'],
    [() => matchAction.doUnlockMatch(7), 'POST /api/recommend/user/match/unlock?sid=my-session', { uid, to_uid: 7 }],
    [() => matchAction.doGetMatchQuestions(), 'GET /api/recommend/fast/match/questions'],
    [() => matchAction.doGetMatchSayHiText(), 'GET /api/recommend/greet/random/list?sid=my-session'],
  ],
  loggedOut: [
    [() => matchAction.doJoinPool(), 'GET /api/recommend/join_pool'],
    [() => matchAction.doCancleMatch(7), null],
    [() => matchAction.doUnlockMatch(7), null],
  ],
});
