import { VoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import type { ImConversation } from '#/platform/im/types';
import { files } from '#/platform/storage/files';
import { userId } from '#/utils/prefs/pref';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';
import type { ImMessageVoice } from '../messages';

export const idOf = ({ rcMsg }: ImMessageVoice) => rcMsg?.messageId ?? 0;

/** The path of a recording. Its folder can move with a new version of the app. */
export const pathOf = (localPath = '') =>
  `${VoiceMsgUtil.appAudioStoragePath}/${localPath.slice(localPath.lastIndexOf('/') + 1)}`;

/** The stored record of a voice message. Ids are reused after a conversation was deleted, addresses aren't. */
export async function voiceMsgEntityOf(voice: ImMessageVoice): Promise<VoiceMsgEntity | undefined> {
  const { voiceMsgDao } = await DbUtil.database;
  const kept = await voiceMsgDao.findVoiceMsgById(idOf(voice));
  return kept?.remoteUrl === voice.remoteUrl ? kept : undefined;
}

/** The path of its file, if it was downloaded. */
export async function audioFileLocalPath(voice: ImMessageVoice): Promise<string | undefined> {
  const { localPath } = (await voiceMsgEntityOf(voice)) ?? {};
  return localPath && (await files.exists(pathOf(localPath))) ? pathOf(localPath) : undefined;
}

/** Stores the path of its file, or that it was played. */
export async function keepVoice(voice: ImMessageVoice, news: { localPath?: string; playStatus?: number }) {
  const { voiceMsgDao } = await DbUtil.database;
  const { rcMsg, remoteUrl, md5, sender, sentTimestamp } = voice;
  // The user's own messages count as played.
  const fresh = { localPath: '', playStatus: sender.id === userId() ? 1 : 0 };
  const known = (await voiceMsgEntityOf(voice)) ?? fresh;
  const place = {
    conType: rcMsg?.conversationType,
    msgId: idOf(voice),
    userId: sender.id,
    targetId: Number(rcMsg?.targetId),
  };
  await voiceMsgDao.insertVoiceMsg(new VoiceMsgEntity({ ...known, ...place, remoteUrl, md5, sentTimestamp, ...news }));
}

/** Deletes the unsent recordings of a conversation. */
export async function forgetUnsentVoices({ conversationType, targetId }: ImConversation) {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const unsent = await waiting.findPendingSendVoiceMsgs(userId() ?? 0, conversationType, Number(targetId));
  for (const recorded of unsent) await waiting.deletePendingToSendVoiceMsg(recorded);
}
