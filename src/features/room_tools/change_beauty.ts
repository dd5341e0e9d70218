import { trackBeautyClick } from '#/control/track/track_room';
import { adjustBeauty } from '#/features/beauty/adjust_beauty';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Shows the user's filter in a room. */
export async function changeBeauty({ role, tools }: RoomController) {
  trackBeautyClick(role, Dadavav.instance.currentLogonUser?.gender ?? Gender.unknown);
  const panel = adjustBeauty('AnchorTools');
  tools.hold(panel.close);
  await panel.done;
}
