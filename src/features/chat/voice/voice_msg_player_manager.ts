import { Logger } from '#/base/logger';
import { playSound, type Sound, type SoundOptions } from '#/platform/media/player';
import { files } from '#/platform/storage/files';

interface Listener extends Pick<SoundOptions, 'onProgress'> {
  /** `stopped`: somebody wants to hear something else, or nothing. */
  onOver: (how: 'ended' | 'stopped' | 'failed') => void;
}

interface Playing extends Listener {
  id: number;
  sound?: Sound;
}

/** One voice message in the whole app. */
let playing: Playing | undefined;

export const VoiceMsgPlayerManager = {
  /** Plays the file of the message with this id. True once it can be heard. */
  async startPlay(id: number, path: string, listener: Listener): Promise<boolean> {
    VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
    const own: Playing = { id, ...listener };
    playing = own;
    const over = (how: 'ended' | 'failed') => {
      if (playing === own) playing = undefined;
      listener.onOver(how);
    };
    try {
      const address = await files.address(path);
      if (playing !== own) return false;
      own.sound = playSound(address, {
        isVoice: true,
        onProgress: listener.onProgress,
        onEnd: () => over('ended'),
        onFail(error) {
          Logger.error(`voice message ${id} can't be played: ${error}`);
          over('failed');
        },
      });
      return true;
    } catch (error) {
      Logger.error(`voice message ${id} can't be opened: ${error}`);
      if (playing === own) over('failed');
      return false;
    }
  },

  stopPlay(id: number) {
    if (playing?.id === id) VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
  },

  stopAllPlayingVoiceMsgs() {
    const stopped = playing;
    playing = undefined;
    stopped?.sound?.stop();
    stopped?.onOver('stopped');
  },
};
