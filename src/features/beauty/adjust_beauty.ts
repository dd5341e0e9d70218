import { trackBeautyPreserve, trackBeautyShow } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { opened } from '#/utils/dialog_util';
import { showBeautyPanel } from './beauty_panel';
import { beautySettings } from './beauty_settings';

/** Lets the user change how the camera shows him, and keeps what he makes of it. `from` as in `trackBeautyShow`. */
export function adjustBeauty(from: string): { done: Promise<void>; close: () => void } {
  const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
  beautySettings.load(id); // his camera may not have started yet
  trackBeautyShow(from);
  const { answer, close } = opened(() => showBeautyPanel());
  const done = answer.then(() => {
    beautySettings.saveBeauty(id);
    trackBeautyPreserve();
  });
  return { done, close };
}
