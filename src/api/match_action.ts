import { get, ownId, post, required, sid, when } from './request';

/** Anonymous matching: two strangers chat before they see each other's profile. */
export const matchAction = {
  /** Only users in the pool are found by others. */
  doJoinPool: () => get('/api/recommend/join_pool', { sid }),
  doPopPool: () => get('/api/recommend/pop_pool', { sid }),

  /** `byHand`: started by the user, not by the app. The result comes as a message. */
  doStartMatch: (byHand: boolean) => get('/api/recommend/fast_talk_match', { sid, source: when(byHand, 'user') }),

  /** How many matches are left today. */
  doMatchInfo: () => get('/api/recommend/query_fast_talk_times', { sid }),

  doConfirmMatch: async (uid: number | undefined, isSystem: number | undefined, questionId: number) =>
    uid
      ? post('/api/recommend/fast_talk_confirm', { to_uid: uid, is_system: isSystem, question_id: questionId }, { sid })
      : null,

  doMatchRefuse: (uid: number) => post('/api/recommend/fast_talk_refuse', { to_uid: uid }, { sid }),

  doCancleMatch: (uid: number) =>
    post('/api/recommend/user/match/cancel', { uid: required(ownId), to_uid: uid }, { sid }),

  doGetMatchList: () => get('/api/recommend/user/match/list', { sid, flag: 1 }),

  /** Partners whose match is unlocked. */
  doGetMatchUnLockList: () => get('/api/recommend/user/match/unlock/list', { sid }),

  doUnlockMatch: (uid: number) =>
    post('/api/recommend/user/match/unlock', { uid: required(ownId), to_uid: uid }, { sid }),

  doGetMatchQuestions: () => get('/api/recommend/fast/match/questions'),
  doGetMatchSayHiText: () => get('/api/recommend/greet/random/list', { sid }),
};
