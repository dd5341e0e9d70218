import { uploadVoiceAction } from '#/api/upload_action';
import { here } from '#/base/navigation';
import { shared } from '#/base/shared';
import { areTimely } from '#/control/message/resending';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { userId } from '#/utils/prefs/pref';
import { showToastWidget } from '#/utils/toast/toast_util';
import { sendGroupVoiceMessage, sendPrivateVoiceMessage } from '../send_media';
import { keepVoice, pathOf } from './kept_voices';

/** What has failed so often is sent only where its speaker wants it. */
const ENOUGH = 3;

/** Sends what was recorded, each once however many ask for it. Until it is out, the recording is kept. */
export const VoiceMsgUploadManager = {
  /** True once the message is out. Whoever has recorded it knows by then why it isn't. */
  startUploadVoiceMsgAudio: shared(deliver, ({ id }) => id),

  /** Whether it goes out by itself where its chat is opened again, or its row. */
  triesAgain(recorded: PendingSendVoiceMsgEntity) {
    const { uploadFailedTimes: failures = 0, recordTimestamp: since = 0 } = recorded;
    return failures < ENOUGH && areTimely(since);
  },

  /** What was on its way as the app ended. Of what has failed before, its speaker knows. */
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
  if (owner !== userId()) return 'lost'; // he finds it when he is back
  if (!url) {
    showToastWidget('语音消息文件上传失败，请稍后重试');
    return 'lost';
  }
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  if (!(await waiting.findPendingSendVoiceMsgById(recorded.id ?? 0))) return 'out'; // sent before, or deleted with its chat
  // The recording keeps its own mark: it may not go out after all.
  const uploaded = new PendingSendVoiceMsgEntity({ ...recorded, md5: etag });
  const voice = await (conType === 3 ? sendGroupVoiceMessage : sendPrivateVoiceMessage)(uploaded, url, isHere);
  if (voice?.type !== 'voice') return 'refused';
  await waiting.deletePendingToSendVoiceMsg(recorded);
  await keepVoice(voice, { localPath, playStatus: 1 });
  return 'out';
}
