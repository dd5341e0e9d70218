import { LiveRoomPluginModel } from '#/model/song_request';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { get, post } from './request';

/** Asking the singers of a room for songs. */
export const liveRoomRequestMusicAction = {
  /** What rooms can have. None where the server doesn't say. */
  async getRoomPlugin(): Promise<LiveRoomPluginModel[]> {
    const answer = await get('/api/play/roomplugin');
    return answer.read(({ list }) => readEach(list, LiveRoomPluginModel)) ?? [];
  },

  /** `opt`: 1 on, 2 off. A refusal is told to the user. */
  async startOrCloseRoomPlugin(liveId: string, opt: 1 | 2): Promise<boolean> {
    const { errorCode, errorMsg } = await post('/api/play/roomplugin', { liveid: liveId, plugin_id: 'song', opt });
    if (errorCode !== 0) showToastWidget(errorMsg || '操作失败, 请稍后重试!');
    return errorCode === 0;
  },
};
