import { showToastWidget } from '#/utils/toast/toast_util';
import { confirms } from './confirm';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

const content = '该操作会清空当前歌单的插队进度并恢复至初始插队价格，确认要这样操作吗';

/** Asks the host to confirm that what users have paid to come first is lost. */
export const resetDialog = (songs: LiveRoomRequestMusicController) => confirms(songs, { content }, '确认');

/** Resets the queue if the host confirms. Resolves with true once it is done. */
export async function resetProgress(songs: LiveRoomRequestMusicController): Promise<boolean> {
  if (!(await resetDialog(songs))) return false;
  const info = await songs.queryOrChangeInsertQueueInfo('reset');
  showToastWidget(info ? '重置成功' : '重置失败，请重试');
  return !!info;
}
