import { get, ownId, post, required, sid } from './request';

const CLUB = 1;

/** What members do in their club, which the server calls a corner. More is in `blindBarAction` and `groupAction`. */
export const cornerAction = {
  /** Those with a role in the club. */
  doGetGroupRole: (gid: number) => get('/api/group/group_role', { sid, gid }),

  doGetNoticeSwitchStatus: () => get('/api/group/get_notice_switch', { sid }),
  /** 1 turns the notices of all clubs on, 2 off. */
  doUpdateCornerNotice: (notice: 1 | 2) => post('/api/group/notice_switch', { notice_switch: notice, sid }),

  /** Accepts a manager's invitation. */
  doInviteJoinCorner: (gid: number, owner: number, manager: number) =>
    post('/api/corner/manager/invite', { corner_id: gid, manager_uid: manager, owner, state: 1 }),

  /** How many of the club's members come back. */
  doGetCornerKeepAlive: (gid: number) => post('/api/corner/get_keep_alive', { gid }),

  doJoinCorner: (gid: number, owner: number) => post('/api/corner/join', { gid, owner }, { sid }),

  /** This week's most popular women (0) or men (1). */
  doGetRank: (position: number, gid: number) =>
    get('/api/corner/rank', { uid: ownId, activity_id: 0, pos: position, time_type: 'week', time_offset: 0, gid }),

  doGetCornerInfo: (gid: number) => post('/api/corner/get_corner_info', { gid }),

  /** Silences a member ("add"), who reads the message, or lets them speak again ("remove"). */
  doForbidInCorner: (uid: number, op: 'add' | 'remove', minutes: number, gid: number, message: string) =>
    post('/api/group/gag', {
      target_uid: uid,
      op_type: op,
      minute: minutes,
      gid,
      group_type: CLUB,
      msg: message,
    }),

  /** The clubs of the guild that the user heads. */
  doGetCornerListByGuild: (start: number) =>
    get('/api/corner/guild_index', { start, size: 20, timestamp: 0, sid: required(sid) }),
};
