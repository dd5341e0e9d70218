import { expect } from 'vitest';
import {
  AuctionGiftInfoParamModel,
  AuctionQueryFollowParamModel,
  AuctionSendGiftParam,
  AuctionSetFollowRelationParamModel,
} from '#/model/auction';
import { GiftModel } from '#/model/gift';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { auctionAction } from './auction_action';
import { expectRequests, me, now } from './expect_requests';

const { session } = me;
const sid = session;
const live_id = 'l1';
const room = new RoomInfo({ roomId: 'r1', liveId: live_id, creator: new UserInfo({ id: 9 }) });
const gift = new GiftModel({ id: 3, giftExpire: 60 });

expectRequests({
  loggedIn: [
    [() => auctionAction.doGetAuctionInfo(live_id), 'POST /api/play/live/info?game=auction', { sid, live_id }],
    [
      () => auctionAction.doSwitchGame(live_id, 'ktv', 9),
      'POST /api/play/switch_game?game=ktv',
      { sid, live_id, owner: 9 },
    ],
    [
      () => auctionAction.doUpdateRole('auction', 'add', 7, live_id, 'v1', { pos: 2, behavior: 1 }),
      'POST /api/play/set_game_role?game=auction',
      { op: 'add', uid: 7, live_id, role: 'v1', pos: 2, slot: null, behavior: 1 },
    ],
    [
      () => auctionAction.doUpdateRole('chat', 'del', 7, live_id, null, { slot: '3' }),
      'POST /api/play/set_game_role?game=chat',
      { op: 'del', uid: 7, live_id, role: null, pos: 0, slot: '3', behavior: 0 },
    ],
    [
      () => auctionAction.doLockRole(live_id, 'add'),
      'POST /api/play/manage/lock_role?sid=my-session&game=auction',
      { op: 'add', live_id },
    ],
    [
      () => auctionAction.doEndGame('5', live_id, 'next'),
      'POST /api/play/end_game?game=auction',
      { sid, auction: { live_id, op_game: 'next', record_id: '5' } },
    ],
    [
      () => auctionAction.doPostPlayConfigSetInfo('auction', live_id),
      'POST /api/play/config?game=auction',
      { live_id },
    ],
    [() => auctionAction.doPostPlayConfigSetInfo('chat'), 'POST /api/play/config', { live_id: '' }],
    [() => auctionAction.doPostPlayConfigSetInfo(undefined, live_id), null],
    [
      () =>
        auctionAction.doPostPlayAuctionGiftInfo(
          new AuctionGiftInfoParamModel({ liveId: live_id, recordId: '5', playRoomType: 'auction' }),
        ),
      'POST /api/play/config?game=auction',
      { live_id, record_id: '5' },
    ],
    [() => auctionAction.doPostPlayConfigSwitchGift('song'), 'POST /api/play/switch_gift', { lot: 'song' }],
    [() => auctionAction.doPostPlayConfigSwitchGift(''), null],
    [
      () => auctionAction.doPostPlayGameSetInfo({ room, goods: 'song', gift, expire: 60, playRoomType: 'auction' }),
      'POST /api/play/game_set?game=auction',
      { auction_config: { live_id, owner: 9, goods: 'song', gift_id: 3, gift: gift.toJson(), expire: 60 } },
    ],
    [
      () => auctionAction.doPostPlayGameSetInfo({ goods: '', gift, expire: 60, playRoomType: 'chat' }),
      'POST /api/play/game_set',
      { auction_config: { gift_id: 3, gift: gift.toJson(), expire: 60 } },
    ],
    [() => auctionAction.doPostPlayGameSetInfo({ goods: 'song', gift, expire: 60 }), null],
    [
      () =>
        auctionAction.doPostSendAuctionGift(
          new AuctionSendGiftParam('auction', 1, 2, room, [7, 8], { category: 'c', giftModel: gift, giftNum: 5 }),
        ),
      'POST /api/play/send_share?game=auction',
      {
        ...{ broadcast_id: live_id, anchor_id: 9, room_id: 'r1', category: 'c', gift_id: 3, gift_expire: 60 },
        ...{ gift_num: 5, scene_type: 0, gift_source: 1, session, to_user_ids: '7,8', gift_type: 2 },
        ...{ time_check: now / 1000, md5_str: expect.stringMatching(/^[0-9a-f]{32}$/), action_token: 'token of r1' },
      },
    ],
    [
      () =>
        auctionAction.doPostPlayQueryFollow(new AuctionQueryFollowParamModel({ page: 2, followType: 1, otherUid: 7 })),
      'POST /api/play/query_follow',
      { page: 2, size: 20, follow_type: 1, other_uid: 7 },
    ],
    [
      () =>
        auctionAction.doPostSetAuctionFollowRelation(
          new AuctionSetFollowRelationParamModel({ id: 5, followType: 2, state: 1 }),
        ),
      'POST /api/play/follow_set',
      { id: 5, follow_type: 2, state: 1 },
    ],
    [
      () => auctionAction.doGetAttentionList(live_id, 0, 10, 9),
      'GET /api/play/room/follow_list?sid=my-session&live_id=l1&last_id=0&size=10&owner=9',
    ],
    [
      () => auctionAction.doPostAttentionRoom(live_id, 9, 'add'),
      'POST /api/play/room/follow?sid=my-session',
      { op: 'add', live_id, owner: 9 },
    ],
    [
      () => auctionAction.doGetIsFollow(live_id, 9),
      'POST /api/play/room/follow_relation?sid=my-session',
      { live_id, owner: 9 },
    ],
    [() => auctionAction.doGetQuickEntryRoomList(), 'GET /api/play/room/quick_entry?sid=my-session'],
    [
      () => auctionAction.doSetHostListData('del', live_id, '7'),
      'POST /api/play/live/host_manager?sid=my-session',
      { op: 'del', live_id, host_uid: '7' },
    ],
    [
      () => auctionAction.doSetNotice('auction', '题', '文', live_id),
      'POST /api/play/live/notice?sid=my-session&game=auction',
      { title: '题', notice: '文', live_id },
    ],
    [() => auctionAction.doCallTogether(live_id), 'POST /api/play/room/call_together?sid=my-session', { live_id }],
    [
      () => auctionAction.doGetCallTogetherInfo(live_id),
      'POST /api/play/room/call_together_info?sid=my-session',
      { live_id },
    ],
    [
      () => auctionAction.doGetRecentContactData(20, { liveId: live_id }),
      'POST /api/user/relation/recent_contact',
      { start: 20, live_id, size: 20 },
    ],
    [() => auctionAction.doGetRecentContactData(0), 'POST /api/user/relation/recent_contact', { start: 0, size: 20 }],
  ],
});
