import { Fetcher } from '#/api/fetcher';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import type { UserVoiceInfo } from '#/model/user_details';
import { files } from '#/platform/storage/files';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';

/** Keeps voice signatures on the phone, by what is in them. */
export const VoicePlayManager = {
  /** The address to play: of a sound copy here, or else the voice's own. */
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

/** Where a voice with this MD5 is kept. Others write theirs themselves: it may be anything. */
export const copyOf = (md5: string) =>
  /^[\da-f]{32}$/i.test(md5) ? `${VoiceMsgUtil.appVoiceStoragePath}/${md5}.m4a` : undefined;

/** Somebody may have named another's MD5, and would speak in her place. */
const isSound = async (path: string, { voiceMd5 }: UserVoiceInfo) =>
  (await files.exists(path)) && (await files.md5(path)) === voiceMd5.toLowerCase();

/** Each file once, however many ask for it. */
const load = shared(async (path: string, voice: UserVoiceInfo) => {
  const { errorCode } = await Fetcher.apiBase.download(voice.voiceSignature, path);
  return errorCode === 0 && isSound(path, voice);
});
