import { StorePathUtil } from './store_path_util';

const MESSAGES = 'audio';
const SIGNATURES = 'voicesignature';

/**
 * Where recordings go: voice messages, and the voice of the user's profile. They stay until they are
 * sent, so the folders are none that the system may clear away.
 */
export const VoiceMsgUtil = {
  appAudioStoragePath: StorePathUtil.getAppStoragePath(MESSAGES),
  appVoiceStoragePath: StorePathUtil.getAppStoragePath(SIGNATURES),
  createAppAudioStorageDir: () => StorePathUtil.createAppStorageDir(MESSAGES),
  createAppVoiceStorageDir: () => StorePathUtil.createAppStorageDir(SIGNATURES),

  /** The file name of a recording: sender, receiver and time, as in 1001_2002_2024-05-01_09-03-07-042.m4a */
  newName(...about: (number | string | undefined)[]) {
    const now = new Date();
    const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString();
    return `${[...about, local.slice(0, -1).replace('T', '_').replace(/[:.]/g, '-')].join('_')}.m4a`;
  },
};
