import { perRoom } from '../world/rooms';
import { type Answers, nothing } from './answers';
import { running } from './room/wanted_room';

const [ON, OFF] = [1, 2];
const pluginOf = perRoom(() => ({ id: '' }));

/** Asking the singers of a room for songs. */
export const liveRoomRequestMusicAnswers: Answers = {
  'GET /api/play/roomplugin': nothing({ list: [{ plugin_id: 'song', plugin_introduction: '给麦上嘉宾点歌' }] }),

  /** Any other "opt" only asks. */
  'POST /api/play/roomplugin': ({ params, world }) => {
    const plugin = pluginOf(running(world.rooms.live(params.text('liveid'))));
    const opt = params.int('opt');
    if (opt === ON) plugin.id = params.text('plugin_id');
    if (opt === OFF) plugin.id = '';
    return { plugin_id: plugin.id };
  },
};
