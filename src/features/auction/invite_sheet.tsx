import type { AuctionRole } from '#/api/auction_action';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { OnlineUserListWidget } from '#/features/room/online_user_list';
import type { RoomController } from '#/features/room/room_controller';
import type { AuctionController } from './auction_controller';
import type { AuctionInvitations } from './auction_invitations';

/** Lists the users in the room, to invite them to a seat of the auction. */
export function showInviteOnlineUserWarp(room: RoomController, role: AuctionRole) {
  const { auction, auctionInvitations: invitations } = room;
  if (auction && invitations)
    void showSheet(<Invitees room={room} auction={auction} invitations={invitations} role={role} />);
}

interface InviteesProps {
  room: RoomController;
  auction: AuctionController;
  invitations: AuctionInvitations;
  role: AuctionRole;
}

/** Without the owner and the host, who have seats of their own. */
function Invitees({ room, auction, invitations, role }: InviteesProps) {
  useRedraw(auction.guestController);
  return (
    <OnlineUserListWidget
      room={room}
      isShown={({ id }) => !auction.checkUserLeads(id)}
      mayInvite={() => true}
      hasSeat={() => false} // users on the mic can be invited to another seat
      invite={(user) => invitations.sendInviteLiveRequest(user, role)}
    />
  );
}
