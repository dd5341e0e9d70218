import { trackBeautyPreserve, trackBeautyShow } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { showBeautyPanel } from './beauty_panel';
import { beautySettings } from './beauty_settings';

/** Opens the beauty panel, and saves the settings when it has closed. `from` as in `trackBeautyShow`. */
export async function adjustBeauty(from: string) {
  const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
  beautySettings.load(id); // without a camera nothing has loaded them yet
  trackBeautyShow(from);
  await showBeautyPanel();
  beautySettings.saveBeauty(id);
  trackBeautyPreserve();
}
