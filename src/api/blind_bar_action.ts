import { get, given, ownId, post, required, sid, when } from './request';

const CLUB = 1;
const PAGE = 20;

/** Clubs, which the pages call blind-date bars: finding, founding and joining them. */
export const blindBarAction = {
  getMyBlindDateBar: (start: number, size: number) => post('/api/corner/my_corner', { start, size }, { sid }),

  /** The clubs of another user. */
  getMineBlindDateBar: (start: number, uid: number) =>
    post('/api/corner/my_corner', { start, size: PAGE, other_uid: uid }, { sid }),

  getAttentionBlindDateBar: (start: number) => post('/api/corner/follow_corner', { start, size: PAGE }, { sid }),

  getRecommendList: (start: number) =>
    post('/api/corner/my_recommend', { start, timestamp: 0, size: PAGE, type: 1 }, { sid }),

  /** Whether the user may found a club. */
  createCheck: () => get('/api/corner/create_check', { sid }),

  /** `portrait`: address of an uploaded picture. */
  create: (name: string, portrait: string, desc: string) =>
    post('/api/corner/create', { name, portrait, desc, location: '' }, { sid }),

  update: (gid: number, name: string, portrait: string, desc: string) =>
    post('/api/corner/update', { gid, name, portrait, desc }, { sid }),

  /** Asks to become a member. */
  join: (gid: number) => post('/api/corner/apply/join', { gid }, { sid }),

  getMemberRequestList: (gid: number, page: number) => get('/api/corner/apply/list', { gid, page, sid }),

  /** Accepts (1) or refuses (2) those who asked to join. */
  updateApply: (gid: number, state: 1 | 2, owner: number, uids: readonly number[]) =>
    post('/api/corner/update_apply', { corner_id: gid, state, owner, ul: uids }, { sid }),

  /** How many have asked to join since then. */
  queryGroupMemberJoinCount: (gid: number, time: number) =>
    post('/api/corner/query_count', { corner_id: gid, apply_time: time }, { sid }),

  /** `uid`: by default the logged-in user. */
  isMember: (gid: number, { uid }: { uid?: number } = {}) =>
    get('/api/group/ismember', { gid, uid: uid ?? required(ownId), group_type: CLUB, sid }),

  /** The club that this user owns. */
  doGetUserHasGroup: (uid?: number) =>
    get('/api/corner/is_member', { owner: given(uid), group_type: when(uid != null, CLUB), sid }),

  setRole: (uid: number, role: number, gid: number) =>
    post('/api/corner/set_role', { target_uid: uid, group_role: role, gid, group_type: CLUB }, { sid }),
};
