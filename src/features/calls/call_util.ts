import { Vibration } from 'react-native';
import { isMuted, isSilent } from '#/platform/device/muted';
import { AudioUtil } from '#/utils/audio_util';

/** Milliseconds of rest and movement in turn, again and again. */
const PATTERN = [900, 600];

/** How a video call makes itself heard and felt. A phone that can't vibrate only rings. */
export const CallUtil = {
  /** For whoever is called. */
  vibrateAndPlayAudioWithLoopInApp() {
    if (!isMuted()) AudioUtil.playMoonCallAuctionLightSFX();
    if (!isSilent()) Vibration.vibrate(PATTERN, true);
  },
  cancelVibrateAndReleaseAudioInApp() {
    AudioUtil.stopMoonCallAuctionLightSFX();
    Vibration.cancel();
  },

  /** For the one who calls. */
  playAudioWithLoopInApp: () => AudioUtil.playMoonCallAuctionLightSFX(),
  releaseAudioWithLoopInApp: () => AudioUtil.stopMoonCallAuctionLightSFX(),
};
