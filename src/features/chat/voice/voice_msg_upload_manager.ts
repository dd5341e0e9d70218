import { uploadVoiceAction } from '#/api/upload_action';
import { here } from '#/base/navigation';
import { shared } from '#/base/shared';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { userId } from '#/utils/prefs/pref';
import { serverTime } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { sendGroupVoiceMessage, sendPrivateVoiceMessage } from '../send_media';
import { pathOf } from './kept_voices';

const DAY = 24 * 3_600_000;

export const VoiceMsgUploadManager = {
  /**
   * Uploads a recording and sends its message, once however many callers ask. The recording is stored until then. True once
   * the message is sent; if false, the user was told why.
   */
  startUploadVoiceMsgAudio: shared(deliver, ({ id }) => id),

  /** Whether it is sent when its row appears. Old recordings, and those that the server has refused, wait for a tap. */
  goesByItself: ({ uploadFailedTimes, recordTimestamp = 0 }: PendingSendVoiceMsgEntity) =>
    !uploadFailedTimes && serverTime() - recordTimestamp < DAY,
};

async function deliver(recorded: PendingSendVoiceMsgEntity): Promise<boolean> {
  const { id = 0, localPath, md5 = '', conType, userId: owner } = recorded;
  const isHere = here();
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const { url, etag } = await uploadVoiceAction.uploadVoice(pathOf(localPath), md5);
  if (owner !== userId()) return false; // logged out meanwhile
  if (!url) {
    showToastWidget('语音消息文件上传失败，请稍后重试');
    return false;
  }
  if (!(await waiting.findPendingSendVoiceMsgById(id))) return true; // deleted with its conversation
  // The stored recording keeps its own MD5: sending may still fail.
  const uploaded = new PendingSendVoiceMsgEntity({ ...recorded, md5: etag });
  const voice = await (conType === 3 ? sendGroupVoiceMessage : sendPrivateVoiceMessage)(uploaded, url, isHere);
  if (voice?.type !== 'voice') {
    recorded.uploadFailedTimes = 1; // from now on only a tap sends it
    await waiting.updatePendingToSendVoiceMsg(recorded);
    return false;
  }
  await waiting.deletePendingToSendVoiceMsg(recorded);
  return true;
}
