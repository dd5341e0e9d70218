import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import { askForMic } from '../mic/ask_for_mic';
import type { RoomController } from '../room_controller';

/** What an empty seat that anybody can have offers to the user at the moment. */
export function waysToSeat(room: RoomController): { text: string; act?: (room: RoomController) => unknown } {
  if (room.isOwner) return { text: '邀请上麦', act: (to) => showHostInviteSheet(to) };
  if (room.role !== 'audience') return { text: '虚位以待' };
  if (room.mic.joinLiveToGuestInProgress) return { text: '正在上麦' };
  if (room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive()) return { text: '等待同意' };
  return { text: '申请上麦', act: (to) => askForMic.run(to) };
}
