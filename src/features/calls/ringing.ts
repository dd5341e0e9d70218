import { Vibration } from 'react-native';
import { isMuted, isSilent } from '#/platform/device/muted';
import { AudioUtil } from '#/utils/audio_util';

/** Milliseconds of rest and movement in turn, again and again. */
const PATTERN = [900, 600];

/** The ringing of video calls. */
export const CallUtil = {
  /** For the receiver. */
  vibrateAndPlayAudioWithLoopInApp() {
    if (!isMuted()) AudioUtil.playMoonCallAuctionLightSFX();
    if (!isSilent()) Vibration.vibrate(PATTERN, true);
  },
  cancelVibrateAndReleaseAudioInApp() {
    AudioUtil.stopMoonCallAuctionLightSFX();
    Vibration.cancel();
  },

  /** For the caller. */
  playAudioWithLoopInApp: () => AudioUtil.playMoonCallAuctionLightSFX(),
  releaseAudioWithLoopInApp: () => AudioUtil.stopMoonCallAuctionLightSFX(),
};
