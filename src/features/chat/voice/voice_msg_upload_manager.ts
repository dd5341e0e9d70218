import { uploadVoiceAction } from '#/api/upload_action';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { userId } from '#/utils/prefs/pref';
import { showToastWidget } from '#/utils/toast/toast_util';
import { sendGroupVoiceMessage, sendPrivateVoiceMessage } from '../send_media';
import { keepVoice, pathOf } from './kept_voices';

const underWay = new Map<number, Promise<boolean>>();

/** Sends what was recorded, each once however many ask for it. Until it is out, the recording is kept. */
export const VoiceMsgUploadManager = {
  /** True once the message is out. Whoever has recorded it knows by then why it isn't. */
  startUploadVoiceMsgAudio(recorded: PendingSendVoiceMsgEntity): Promise<boolean> {
    const { id = 0 } = recorded;
    const coming = underWay.get(id) ?? deliver(recorded).finally(() => underWay.delete(id));
    underWay.set(id, coming);
    return coming;
  },
};

async function deliver(recorded: PendingSendVoiceMsgEntity): Promise<boolean> {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  if (!(await waiting.findPendingSendVoiceMsgById(recorded.id ?? 0))) return true; // it has gone out before
  if (recorded.uploadFailedTimes) showToastWidget('语音消息文件上传失败，正在重试');
  if (await send(recorded)) return true;
  recorded.uploadFailedTimes ||= 1;
  await waiting.updatePendingToSendVoiceMsg(recorded);
  return false;
}

async function send(recorded: PendingSendVoiceMsgEntity): Promise<boolean> {
  const { localPath, md5 = '', conType, userId: owner } = recorded;
  const { url, etag } = await uploadVoiceAction.uploadVoice(pathOf(localPath), md5);
  if (owner !== userId()) return false; // he finds it when he is back
  if (!url) {
    showToastWidget('语音消息文件上传失败，请稍后重试');
    return false;
  }
  // The recording keeps its own mark: it may not go out after all.
  const uploaded = new PendingSendVoiceMsgEntity({ ...recorded, md5: etag });
  const voice = await (conType === 3 ? sendGroupVoiceMessage : sendPrivateVoiceMessage)(uploaded, url);
  if (voice?.type !== 'voice') return false;
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  await waiting.deletePendingToSendVoiceMsg(recorded);
  await keepVoice(voice, { localPath, playStatus: 1 });
  return true;
}
