import { trackSongMoshikaiqitanchuang } from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { confirms } from './confirm';

/** When a tool is shown: the one that turns song requests off if `isOn`, or else the one that turns them on. */
export const canTurnSongs =
  (isOn: boolean) =>
  ({ role, songRequests: songs }: RoomController) =>
    role === 'host' && !!songs?.liveMusicPluginSwitch && !!songs.liveMusicRequestSwitch === isOn;

const question = {
  title: '确定要关闭点歌模式么',
  content: '关闭点歌模式，将回到七人游戏模式，七人游戏模式礼物将另外结算，是否确认？',
};

/** Turns song requests on, or after a question off: gifts are counted in another way without them. */
export async function turnSongs({ songRequests: songs }: RoomController) {
  if (!songs) return;
  if (songs.liveMusicRequestSwitch) {
    if (!(await confirms(songs, question))) return;
    trackSongMoshikaiqitanchuang();
  }
  await songs.setRoomMusicSwitchStatus();
}
