import { get } from './request';

/** Moments: what people share with those who follow them. */
export const dynamicAction = {
  /** How many moments of people he follows the user hasn't seen. */
  async attentionTabUnread(): Promise<number> {
    const answer = await get<{ count?: number }>('/api/user/feed/friend_timeline_unread_tag');
    return Math.max(0, answer.read(({ count }) => Number(count)) || 0);
  },
};
