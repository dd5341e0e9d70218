import { Fetcher } from '#/api/fetcher';
import { md5Hex } from '#/base/crypto';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { DbUtil } from '#/db/morva_database';
import { files } from '#/platform/storage/files';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';
import type { ImMessageVoice } from '../messages';
import { idOf, keepVoice, pathOf, voiceMsgEntityOf } from './kept_voices';

/** Downloads voice messages, each once however many callers ask. */
export const VoiceMsgDownloadManager = {
  /** Gives the path of the file, or an empty text if it can't be downloaded. */
  startDownload: shared((voice: ImMessageVoice) => download(voice).catch((error) => forget(voice, error)), idOf),
};

async function download(voice: ImMessageVoice): Promise<string> {
  const name = fileNameOf(voice.remoteUrl);
  if (!name) throw new Error('it has no address');
  await keepVoice(voice, {});
  if (!(await VoiceMsgUtil.createAppAudioStorageDir())) throw new Error('there is no folder for it');
  const path = pathOf(name);
  const { errorCode, errorMsg } = await Fetcher.apiBase.download(voice.remoteUrl, path);
  if (errorCode !== 0) throw new Error(errorMsg);
  const md5 = await files.md5(path);
  if (voice.md5 && voice.md5 !== md5) {
    await files.remove(path); // or it would be played next time
    throw new Error(`its MD5 is ${md5}, not ${voice.md5}`);
  }
  await keepVoice(voice, { localPath: path });
  return path;
}

/** A name without path parts. The hash tells files apart whose addresses end alike. */
function fileNameOf(address: string): string | undefined {
  const [, name] = /^https?:\/\/[^/?#]+\/(?:[^?#]*\/)?([\w-][\w.-]*)(?:[?#]|$)/i.exec(address) ?? [];
  return name && `${md5Hex(address)}-${name}`;
}

async function forget(voice: ImMessageVoice, error: unknown) {
  Logger.error(`voice message ${idOf(voice)} can't be downloaded: ${error}`);
  const { voiceMsgDao } = await DbUtil.database;
  const kept = await voiceMsgEntityOf(voice);
  if (kept) await voiceMsgDao.deleteVoiceMsg(kept);
  return '';
}
