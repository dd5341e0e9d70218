import { dynamicAction } from '#/api/dynamic_action';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';

type FeedVisitType = 'like' | 'picture' | 'comment_reply' | 'comment' | 'detail' | 'comment_like';

const PAUSE = 60_000;
/** When each moment was last reported. */
const reported = new Map<string, number>();

export const DynamicStatisticsManager = {
  /** Reports a visit of another user's moment, at most once a minute for each. */
  uploadDynamicInfo({ id, user }: DynamicInfo, type: FeedVisitType) {
    const me = Dadavav.instance.currentLogonUser;
    if (!(Number(id) > 0) || !me || !user?.id || user.id === me.id) return;
    const now = performance.now();
    if (now - (reported.get(id) ?? Number.NEGATIVE_INFINITY) < PAUSE) return;
    reported.set(id, now);
    void dynamicAction.addUserVisitNum(id, type);
  },
};
