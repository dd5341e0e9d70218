import { field, given, int, list, record } from '#/base/record';
import type { GiftModel } from './gift';

const texts = list(field(String, ''));

/**
 * When viewers are prompted to send a gift ("favorable"), to follow the matchmaker and to go on the mic ("invite").
 * It depends on whether the viewer has ever paid and is on the mic ("joinlive") or not ("offlive"). Seconds count from
 * entering the room.
 */
export class LiveRoomGuideConfigData extends record({
  unpaidOffliveFavorableRemindDialogSeconds: int(60),
  unpaidOffliveFavorableRemindDialogCount: int(3),
  unpaidJoinliveFavorableRemindDialogSeconds: int(30),
  unpaidJoinliveFavorableRemindDialogOneRoomOneDayCount: int(3),
  paidJoinliveFavorableRemindDialogSeconds: int(30),
  paidJoinliveFavorableRemindDialogOneRoomOneDayCount: int(3),
  paidOffliveFavorableRemindDialogSeconds: int(60),
  paidOffliveFavorableRemindDialogCount: int(3),

  unpaidOffliveFollowRemindDialogSeconds: int(20),
  unpaidOffliveFollowRemindDialogOneRoomOneDayCount: int(1),
  unpaidJoinliveFollowRemindDialogSeconds: int(20),
  unpaidJoinliveFollowRemindDialogOneRoomOneDayCount: int(1),
  paidOffliveFollowRemindDialogSeconds: int(20),
  paidOffliveFollowRemindDialogDayCount: int(5),
  paidJoinliveFollowRemindDialogSeconds: int(20),
  paidJoinliveFollowRemindDialogDayCount: int(5),

  unpaidOffliveInviteRemindDialogSeconds: int(40),
  unpaidOffliveInviteRemindDialogCount: int(3),
  paidOffliveInviteRemindDialogSeconds: int(40),
  paidOffliveInviteRemindDialogDayCount: int(3),

  /** After the viewer closed the dialog without sending a gift. */
  notSendGiftFavorableRemindDialogSeconds: int(300),
  inviteRemindInfoText: texts,
  followRemindInfoText: texts,

  guideGifts: given<GiftModel[]>([]),
  otherGifts: given<GiftModel[]>([]),
}) {}
