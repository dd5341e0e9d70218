import { uploadVoiceAction } from '#/api/upload_action';
import { here } from '#/base/navigation';
import { shared } from '#/base/shared';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { userId } from '#/utils/prefs/pref';
import { showToastWidget } from '#/utils/toast/toast_util';
import { areTimely } from '../deliveries';
import { sendGroupVoiceMessage, sendPrivateVoiceMessage } from '../send_media';
import { keepVoice, pathOf } from './kept_voices';

/** After so many failures a recording is sent again only if the user taps on it. */
const ENOUGH = 3;

/** Sends recordings, each once however many callers ask. A recording is kept until it is sent. */
export const VoiceMsgUploadManager = {
  /** True once the message is sent. If false, the user was told why. */
  startUploadVoiceMsgAudio: shared(deliver, ({ id }) => id),

  /** Whether it is sent again by itself when its chat or row is opened. */
  triesAgain(recorded: PendingSendVoiceMsgEntity) {
    const { uploadFailedTimes: failures = 0, recordTimestamp: since = 0 } = recorded;
    return failures < ENOUGH && areTimely(since);
  },

  /** What was on its way when the app ended, but not what had failed before. */
  async sendLeft() {
    const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
    for (const recorded of await waiting.findAllPendingSendVoiceMsgs(userId() ?? 0))
      if (!recorded.uploadFailedTimes && VoiceMsgUploadManager.triesAgain(recorded))
        await VoiceMsgUploadManager.startUploadVoiceMsgAudio(recorded);
  },
};

async function deliver(recorded: PendingSendVoiceMsgEntity): Promise<boolean> {
  if (recorded.uploadFailedTimes) showToastWidget('语音消息文件上传失败，正在重试');
  const outcome = await send(recorded);
  if (outcome === 'out') return true;
  recorded.uploadFailedTimes = outcome === 'refused' ? ENOUGH : (recorded.uploadFailedTimes ?? 0) + 1;
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  await waiting.updatePendingToSendVoiceMsg(recorded);
  return false;
}

async function send(recorded: PendingSendVoiceMsgEntity): Promise<'out' | 'lost' | 'refused'> {
  const { localPath, md5 = '', conType, userId: owner } = recorded;
  const isHere = here();
  const { url, etag } = await uploadVoiceAction.uploadVoice(pathOf(localPath), md5);
  if (owner !== userId()) return 'lost'; // it is sent when he logs in again
  if (!url) {
    showToastWidget('语音消息文件上传失败，请稍后重试');
    return 'lost';
  }
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  if (!(await waiting.findPendingSendVoiceMsgById(recorded.id ?? 0))) return 'out'; // sent before, or deleted with its chat
  // The stored recording keeps its own MD5: sending may still fail.
  const uploaded = new PendingSendVoiceMsgEntity({ ...recorded, md5: etag });
  const voice = await (conType === 3 ? sendGroupVoiceMessage : sendPrivateVoiceMessage)(uploaded, url, isHere);
  if (voice?.type !== 'voice') return 'refused';
  await waiting.deletePendingToSendVoiceMsg(recorded);
  await keepVoice(voice, { localPath, playStatus: 1 });
  return 'out';
}
