import { DorvZTConfigManager } from '#/control/config/remote_config';

/** The limits of a singer's list, and the pictures that explain song requests. Undefined if they can't be loaded. */
export async function chooseSongConfig() {
  const config = DorvZTConfigManager.instance;
  if (!config.chooseSongConfig) await config.refresh('live_room_choose_song_key');
  return config.chooseSongConfig;
}
