import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/features/room/room_controller';
import { TrackConvertPrivate } from '#/features/room/track_convert_private';

/** The configuration decides which of the two ways the app uses to ask. */
export const conversionOf = (room: RoomController) =>
  DorvZTConfigManager.instance.isUseNewTurnPrivate ? room.convertPrivateController : room.olderPrivateConversion;

/** From the tool box. */
export function askForPrivateRoom(room: RoomController) {
  void conversionOf(room).handleConvertPrivateBtnTap();
  if (DorvZTConfigManager.instance.isUseNewTurnPrivate) TrackConvertPrivate.trackToolAppointmentClick();
}
