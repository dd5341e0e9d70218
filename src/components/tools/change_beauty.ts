import { showBeautyPanel } from '#/components/beauty_panel';
import { beautySettings } from '#/control/beauty/beauty_settings';
import type { RoomController } from '#/control/room/room_controller';
import { trackBeautyClick, trackBeautyPreserve, trackBeautyShow } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { opened } from '#/utils/dialog_util';

/** Shows the user's filter, and keeps what he makes of it. */
export async function changeBeauty({ role, tools }: RoomController) {
  const { id = 0, gender = Gender.unknown } = Dadavav.instance.currentLogonUser ?? {};
  trackBeautyClick(role, gender);
  trackBeautyShow('AnchorTools');
  const panel = opened(() => showBeautyPanel());
  tools.hold(panel.close);
  await panel.answer;
  beautySettings.saveBeauty(id);
  trackBeautyPreserve();
}
