import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { opened } from '#/utils/dialog_util';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

interface Question {
  title?: string;
  content: string;
}

/** Whether somebody means it. The question ends with the room. */
export async function confirms(songs: LiveRoomRequestMusicController, words: Question, yes = '确定'): Promise<boolean> {
  const question = opened(() => showConfirmDialog({ ...words, confirmText: yes }));
  const forget = songs.atClose(question.close);
  const answer = await question.answer;
  forget();
  return !!answer;
}
