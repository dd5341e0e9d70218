/*
 * Decides which entering users are announced and puts them into two independent queues, one for
 * banners and one for vehicles. A join message passes the checks for history, self, rank and
 * hiding before it reaches a queue; a leave message takes the user out of both.
 */
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { EntryQueue } from './entry_queue';

/** Announces members, high levels and top givers as they enter a room. */
export class RoomEntrances extends RoomFeature {
  readonly banners = this.own(new EntryQueue('effect'));
  readonly vehicles = this.own(new EntryQueue('luxury'));

  override readonly reactions: Reactions = {
    [Kind.joinChatRoom]: toRoom(({ sender }, _extra, isHistory) => {
      // Joins replayed from history are past, so they would announce people late.
      if (!isHistory && !isMe(sender.id)) this.handleDispatchGloryUserEnterRoomEvent(sender);
    }),
    // This drops waiting entries only; a movie already playing runs on.
    [Kind.leaveChatRoom]: ({ sender }) => {
      this.banners.leave(sender);
      this.vehicles.leave(sender);
    },
  };

  /** Nobles who hide themselves are announced only in private rooms. */
  handleDispatchGloryUserEnterRoomEvent(user: UserInfo) {
    if (isGlorious(user) && (!user.isHidingNoble || this.kind.isPrivate)) this.onGloryUserEnterRoom(user);
  }

  onGloryUserEnterRoom(user: UserInfo) {
    // Both may apply, and then banner and vehicle can play at once. A user with neither passes the
    // checks but shows nothing.
    if (user.hasEnterRoomEffect) this.banners.enter(user);
    if (user.hasEnterRoomVehicle) this.vehicles.enter(user);
  }
}

const isGlorious = ({ lastWeeklyGiftRank, vipInfo, hasEnterRoomEffect, isHighLevelUser }: UserInfo) => {
  // No rank counts as 0, which lies outside 1 to 10; place 10 still qualifies, 11 doesn't.
  const place = lastWeeklyGiftRank?.sendRank ?? 0;
  return (place >= 1 && place <= 10) || vipInfo?.vip?.status === 1 || hasEnterRoomEffect || isHighLevelUser;
};
