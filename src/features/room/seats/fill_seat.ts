import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import { askForMic } from '../mic/ask_for_mic';
import type { RoomController } from '../room_controller';

/** A tap on an empty seat: the owner invites a user to it, others apply for the mic. */
export const fillSeat = (room: RoomController) => void (room.isOwner ? showHostInviteSheet(room) : askForMic.run(room));
