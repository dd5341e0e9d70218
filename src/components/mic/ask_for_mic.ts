import { Act } from '#/control/act';
import type { RoomController } from '#/control/room/room_controller';

/** The user would like to sit on the mic. He says so with the button, or on the empty seat. */
export const askForMic = new Act(
  async (room: RoomController) => void (await room.applying.requestJoinLive(false, true, true, false)),
  { to: (room) => room },
);
