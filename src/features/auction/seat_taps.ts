import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showBidSheet } from './bid_sheet';
import { showHostSeatManagement, showManagement } from './management_sheet';
import { VIP_SEATS, type VipSeat } from './parts';

/** A place on the stage of a wish auction; 'rank' for its bidders. */
export type StagePlace = 'owner' | 'host' | 'auctioneer' | 'rank' | VipSeat;

/**
 * A tap on a seat: the owner, the host and the user in the seat manage it, all others bid for the wish or give something to
 * that user. A seat of honour has a menu for everybody, as it can be taken over.
 */
export function shwoManagementWarp(room: RoomController, place: StagePlace, user?: UserInfo) {
  const { auction, gifts } = room;
  const isStranger = !!user && !isMe(user.id) && !auction?.checkUserLeads();
  if (isStranger && place === 'auctioneer' && auction?.infoController.gift) return void showBidSheet(room);
  if (isStranger && !VIP_SEATS.some((seat) => seat === place)) return gifts.handleOpenGiftWallToSendGiftToUser(user);
  if (auction && user) showManagement({ room, auction, place, user });
  else if (auction && place === 'host') showHostSeatManagement(room, auction);
}
