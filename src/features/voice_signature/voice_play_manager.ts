import { Fetcher } from '#/api/fetcher';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import type { UserVoiceInfo } from '#/model/user_details';
import { files } from '#/platform/storage/files';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';

/** Keeps copies of voice signatures on the phone, named by their MD5. */
export const VoicePlayManager = {
  /** The address to play: that of an intact copy, or else the voice's own. */
  async getPlayPath(voice: UserVoiceInfo): Promise<string> {
    const path = copyOf(voice.voiceMd5);
    try {
      if (path && ((await isSound(path, voice)) || (await load(path, voice)))) return await files.address(path);
    } catch (error) {
      Logger.warning(`voice signature ${voice.voiceMd5} isn't kept: ${error}`);
    }
    return voice.voiceSignature;
  },
};

/** The path of the copy with this MD5. Other users send theirs, so it could be any text. */
export const copyOf = (md5: string) =>
  /^[\da-f]{32}$/i.test(md5) ? `${VoiceMsgUtil.appVoiceStoragePath}/${md5}.m4a` : undefined;

/** The copy is complete, and really is the voice with this MD5. */
const isSound = async (path: string, { voiceMd5 }: UserVoiceInfo) =>
  (await files.exists(path)) && (await files.md5(path)) === voiceMd5.toLowerCase();

/** Downloads a file once, even if two views ask for it. */
const load = shared(async (path: string, voice: UserVoiceInfo) => {
  const { errorCode } = await Fetcher.apiBase.download(voice.voiceSignature, path);
  return errorCode === 0 && isSound(path, voice);
});
