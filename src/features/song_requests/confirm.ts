import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { askedBy } from '#/utils/dialog_util';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

interface Question {
  title?: string;
  content: string;
}

/** Asks the user to confirm. The question closes with the room. */
export async function confirms(songs: LiveRoomRequestMusicController, words: Question, yes = '确定'): Promise<boolean> {
  return !!(await askedBy(songs, () => showConfirmDialog({ ...words, confirmText: yes })));
}
