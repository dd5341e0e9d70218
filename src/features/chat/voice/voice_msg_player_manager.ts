import { DeviceEventEmitter } from 'react-native';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { playSound, type Sound, type SoundOptions } from '#/platform/media/player';
import { files } from '#/platform/storage/files';

interface Listener extends Pick<SoundOptions, 'isVoice' | 'onProgress'> {
  /** `stopped`: by a tap, or because another sound begins. */
  onOver: (how: 'ended' | 'stopped' | 'failed') => void;
}

interface Playing extends Listener {
  id: unknown;
  sound?: Sound;
}

/** Only one voice plays at a time: a message, or a user's voice signature. */
let playing: Playing | undefined;

export const VoiceMsgPlayerManager = {
  /** Plays the file of the message with this id. True once it can be heard. */
  startPlay: (id: number, path: string, listener: Listener) =>
    VoiceMsgPlayerManager.play(id, () => files.address(path), listener),

  async play(id: unknown, findAddress: () => Promise<string>, listener: Listener): Promise<boolean> {
    VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
    const own: Playing = { id, ...listener };
    playing = own;
    const over = (how: 'ended' | 'failed') => {
      if (playing === own) playing = undefined;
      listener.onOver(how);
    };
    try {
      const address = await findAddress();
      if (playing !== own) return false;
      own.sound = playSound(address, {
        isVoice: listener.isVoice ?? true,
        onProgress: listener.onProgress,
        onEnd: () => over('ended'),
        onFail(error) {
          Logger.error(`a voice can't be played: ${error}`);
          over('failed');
        },
      });
      return true;
    } catch (error) {
      Logger.error(`a voice can't be opened: ${error}`);
      if (playing === own) over('failed');
      return false;
    }
  },

  stopPlay(id: unknown) {
    if (playing?.id === id) VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
  },

  stopAllPlayingVoiceMsgs() {
    const stopped = playing;
    playing = undefined;
    stopped?.sound?.stop();
    stopped?.onOver('stopped');
  },
};

// The others in the room or call would hear it.
emiter.on('on_air', VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs);
// After a pause of the app it would go on by itself.
emiter.on('app_lifecycle_paused', VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs);
// Without headphones Android would go on from the loudspeaker.
DeviceEventEmitter.addListener('headphonesOff', VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs);
