import { StorePathUtil } from './store_path_util';

const MESSAGES = 'audio';
const SIGNATURES = 'voicesignature';

/**
 * Where recordings go: voice messages, and the voice with which somebody presents himself. They stay until they are
 * sent, so the folders are none that the system may clear away.
 */
export const VoiceMsgUtil = {
  appAudioStoragePath: StorePathUtil.getAppStoragePath(MESSAGES),
  appVoiceStoragePath: StorePathUtil.getAppStoragePath(SIGNATURES),
  createAppAudioStorageDir: () => StorePathUtil.createAppStorageDir(MESSAGES),
  createAppVoiceStorageDir: () => StorePathUtil.createAppStorageDir(SIGNATURES),
};
