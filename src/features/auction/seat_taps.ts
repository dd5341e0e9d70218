import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showBidSheet } from './bid_sheet';
import { showHostSeatManagement, showManagement } from './management_sheet';
import { VIP_SEATS, type VipSeat } from './parts';

/** Where somebody sits on the stage of a wish auction; 'rank' for its bidders. */
export type StagePlace = 'owner' | 'host' | 'auctioneer' | 'rank' | VipSeat;

/**
 * What a tap on a seat opens. Who leads the auction, and everybody on his own seat, can do something about it; others bid
 * for the wish, or give something to whoever sits there.
 */
export function shwoManagementWarp(room: RoomController, place: StagePlace, user?: UserInfo) {
  const { auction, gifts } = room;
  const isStranger = !!user && !isMe(user.id) && !auction?.checkUserLeads();
  if (isStranger && place === 'auctioneer' && auction?.infoController.gift) return void showBidSheet(room);
  if (isStranger && !VIP_SEATS.some((seat) => seat === place)) return gifts.handleOpenGiftWallToSendGiftToUser(user);
  if (auction && user) showManagement({ room, auction, place, user });
  else if (auction && place === 'host') showHostSeatManagement(room, auction);
}
