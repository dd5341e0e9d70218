import { sources } from '#/api/fetcher';
import { get, own, ownId, post, sid } from '#/api/request';
import { Dadavav } from '#/model/dadavav';

/** Promoters, pop windows, sharing and the lottery. */
export const promotionRequests = {
  /** What a promoter can earn. */
  doPromotionTaskList: () => get<unknown[]>('/api/user/promotion/task_list'),
  /** Succeeds for a promoter. */
  doPromotionUserCheck: () => get('/api/user/promotion/user_check'),

  doGetPopWindowList: () => get('/api/config/pop_window', { sid, uid: ownId }),

  /** Which shares were rewarded already. Source 1 is sharing for a red packet. */
  doGetShareStatus: (source: 0 | 1 = 0) =>
    get('/api/user/active/get_share_status', { sid, share_source: own(() => source) }),

  doDailyShare(type: 'wechat_friend' | 'wechat_friend_circle', source: 0 | 1 = 0) {
    const room = sources.latestRoom();
    return post('/api/user/active/user_daliy_share', {
      sid,
      share_type: type,
      share_source: source,
      ...(room && { room_id: room.roomId ?? '', room_type: room.roomType ?? '', live_id: room.liveId ?? '' }),
    });
  },

  /** Whether rooms lead to the lottery for those who recharge. */
  doGetRechargeEntrance: () =>
    get('/api/user/activity/recharge_lottery/show', {
      sid: own(({ session }) => session ?? ''),
      logid: own(() => Dadavav.instance.logId),
    }),
};
