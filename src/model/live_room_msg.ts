import { at, bool, type Fields, given, int, type Json, jsonText, nested, record, text } from '#/base/record';
import { FacialAnimationModel } from './facial_animation';
import { GiftModel } from './gift';
import { UserLevelChangedModel } from './level';
import type { LiveRoomActivityModel, PublicScreenRankModel } from './live_room_config';
import { spans } from './rich_text';
import type { UserInfo } from './user';
import { WishListModel } from './wish_list';

/**
 * The rows of a room's messages, told apart by `type`. `fromJson` reads what the extra of a room message tells; what is
 * `given` comes from elsewhere:
 *
 *   LiveRoomMsgShareReward.fromJson(extra, { fromUser, time })
 */
const row = <T extends string, F extends Fields>(type: T, fields: F) =>
  record({
    type: given<T>(type),
    fromUser: given<UserInfo | undefined>(),
    /** In milliseconds. */
    time: given<number>(),
    /** Opened by a tap on the row. */
    jumpUri: given<string | undefined>(),
    ...fields,
  });

const gift = jsonText(nested(() => GiftModel));
const link = { jumpUri: text('') };

export class LiveRoomMsgChatText extends row('chatTextMsg', {
  text: given<string>(),
  /** "weapp": sent from the mini program. */
  source: text(),
}) {}

export class LiveRoomMsgJoinRoom extends row('joinRoomActionMsg', {
  source: text(''),
  jumpSource: text(''),
  inviteSource: text(''),
}) {}

export class LiveRoomMsgSendGift extends row('sendGiftActionMsg', {
  targetUser: given<UserInfo>(),
  gift: given<GiftModel>(),
  count: given(1),
}) {}

export class LiveRoomMsgSendScrawlGift extends row('sendScrawlGift', {
  targetUser: given<UserInfo>(),
  /** Of the whole drawing, in diamonds. */
  price: given<number>(),
}) {}

export class LiveRoomMsgJoinLive extends row('joinLiveActionMsg', {
  useFreeTicket: given(false),
  republish: given(false),
}) {}

export class LiveRoomRichMsg extends row('roomRichMessage', {
  data: spans,
  showAvatar: bool(true),
}) {}

export class LiveRoomMsgOffLive extends row('offLiveActionMsg', {}) {}

export class LiveRoomMsgBan extends row('banActionMsg', {
  forbidUser: given<UserInfo>(),
  /** In seconds. */
  remaining: given<number>(),
}) {}

export class LiveRoomMsgKickOut extends row('kickOutActionMsg', {
  kickUser: given<UserInfo>(),
}) {}

export class LiveRoomMsgJoinHostGroup extends row('joinHostGroupMsg', {}) {}

export class LiveRoomMsgLottery extends row('lotteryMsg', {
  gift,
  giftCount: int(1),
  gameCount: int(1),
  /** 1 hides what was won. */
  prizeType: at('type', int(0)),
  bonusPoint: int(0),
}) {}

export class LiveRoomMsgTreasureBox extends row('treasureBox', {
  gift,
  recipient: given<UserInfo>(),
}) {}

export class LiveRoomMsgShareReward extends row('shareReward', {
  rewardName: text(''),
  rewardCount: int(0),
}) {}

export class LiveRoomMsgRecharge extends row('recharge', {
  /** What the money bought. */
  getItemDesc: text(''),
  /** 1 for the task of a first recharge. */
  firstRecharge: int(0),
  /** In yuan. */
  rechargeValue: int(0),
}) {}

export class LiveRoomMsgUserDataChanged extends row('userDataChanged', {
  levelChanged: at(
    'changed_value',
    nested(() => UserLevelChangedModel),
  ),
}) {}

export class LiveRoomMsgFacialAnimation extends row('sendFacialAnimation', {
  /** The result, or the animation's icon. */
  picture: given<string | undefined>(),
  animationItem: nested(() => FacialAnimationModel),
}) {}

/** One user's share of a red packet. */
export class PacketReceiverModel extends record({
  userInfo: given<UserInfo | undefined>(),
  receiveCount: int(0),
  /** 1 for the largest share. */
  lucky: int(0),
}) {}

export class LiveRoomMsgSendRedPackets extends row('sendRedPackets', {
  sendDiamondCount: int(1),
  receivers: given<PacketReceiverModel[]>([]),
}) {}

export class LiveRoomMsgWishListStatusChanged extends row('wishListStatusChanged', {
  /** 0 added, 1 deleted, 2 changed, 3 fulfilled. */
  changedType: int(0),
  wish: at(
    'changed_value',
    nested(() => WishListModel),
  ),
}) {}

export class LiveRoomMsgUserActivityResult extends row('userActivityResult', {
  ...link,
  targetUser: given<UserInfo | undefined>(),
  activeMsg: text(''),
  activeReward: text(''),
  /** 1 shows the user's avatar. */
  msgStyleType: int(0),
}) {}

export class LiveRoomMsgCustomTipInfo extends row('liveRoomCustomMessageTip', {
  ...link,
  message: text(''),
  subContent: text(''),
  newMessage: text(''),
}) {}

/** Asks the host to look after a new guest. */
export class LiveRoomMsgReceptionNewMale extends row('receptionNewMale', {
  ...link,
  text: text(''),
}) {}

export class LiveRoomMsgNotice extends row('notice', {
  ...link,
  text: text(''),
  jumpText: text(''),
  /** Shown with 系统消息. */
  isSystem: given(true),
}) {}

export class LiveRoomAnnouncement extends row('announcement', {}) {}

export class LiveRoomMsgHeavenlyRedPacket extends row('heavenlyRedPacket', {
  data: given<Json>(),
}) {}

export class LiveRoomMsgRoomWelcome extends row('roomWelcome', {}) {}

export class LiveRoomActivityMsgTip extends row('activityTip', {
  activity: given<LiveRoomActivityModel>(),
}) {}

export class LiveRoomCustomWidgetMsg extends row('customWidget', {
  rank: given<PublicScreenRankModel>(),
  /** What it costs to be sung first, and how that goes. */
  price: given<number | undefined>(),
  mode: given<string | undefined>(),
}) {}

export type LiveRoomMsgBase =
  | LiveRoomAnnouncement
  | LiveRoomActivityMsgTip
  | LiveRoomCustomWidgetMsg
  | LiveRoomMsgBan
  | LiveRoomMsgChatText
  | LiveRoomMsgCustomTipInfo
  | LiveRoomMsgFacialAnimation
  | LiveRoomMsgHeavenlyRedPacket
  | LiveRoomMsgJoinHostGroup
  | LiveRoomMsgJoinLive
  | LiveRoomMsgJoinRoom
  | LiveRoomMsgKickOut
  | LiveRoomMsgLottery
  | LiveRoomMsgNotice
  | LiveRoomMsgOffLive
  | LiveRoomMsgReceptionNewMale
  | LiveRoomMsgRecharge
  | LiveRoomMsgRoomWelcome
  | LiveRoomMsgSendGift
  | LiveRoomMsgSendRedPackets
  | LiveRoomMsgSendScrawlGift
  | LiveRoomMsgShareReward
  | LiveRoomMsgTreasureBox
  | LiveRoomMsgUserActivityResult
  | LiveRoomMsgUserDataChanged
  | LiveRoomMsgWishListStatusChanged
  | LiveRoomRichMsg;

export type LiveRoomMsgType = LiveRoomMsgBase['type'];
