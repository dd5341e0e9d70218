/*
 * Posts what a chat room needs: its info and configuration, its topic and background, and whether
 * the user follows it. Ids travel in the body; the query carries the game, or the session for
 * following.
 */
import { post, sid } from './request';

/** The chat rooms' own requests. Seats are given out by `auctionAction.doUpdateRole`. */
export const chatRoomAction = {
  doGetChatRoomInfo: (liveId: string) => post('/api/play/live/info', { live_id: liveId }, { game: 'chat' }),
  doGetChatRoomConfig: () => post('/api/play/config', undefined, { game: 'chat' }),

  // The caller names the game because "ktv" uses this address too.
  doSetChatRoomTopic: (game: string, liveId: string, topicId: number) =>
    post('/api/play/room/set_topic', { live_id: liveId, topic_id: topicId }, { game }),

  doSetChatRoomBg: (game: string, liveId: string, backgroundId: number) =>
    post('/api/play/room/set_bgimg', { live_id: liveId, bgimg_id: backgroundId }, { game }),

  doGetIsFollow: (liveId: string, owner: number) => post('/api/room/is_follow', { live_id: liveId, owner }, { sid }),

  doFollowCurrentRoom: (liveId: string, owner: number, op: 'add' | 'del') =>
    post('/api/room/follow_room', { op, live_id: liveId, owner }, { sid }),
};
