import { writeFileSync } from 'node:fs';
import { provideExpo } from '../native.mjs';
import { demand } from '../permissions.mjs';
import { isIos } from '../sources.mjs';
import { phone } from './android.mjs';
import { folders } from './files.mjs';

/**
 * expo-audio, after AudioModule.swift, AudioRecorder.swift and their like in Kotlin, and expo-video, after VideoManager.swift.
 * An iPhone has one audio session for all of them and for WebRTC: who changes it changes it for the others.
 */
const playing = new Set();
export const session = {
  category: 'soloAmbient',
  isActive: false,
  output: 'loudspeaker',
  /** Whether a room can hear its user, who is in a call then. */
  get hasMicrophone() {
    return isIos ? this.isActive && this.category === 'playAndRecord' : phone.isInCall;
  },
};

/** Lengths of sounds and films don't matter here: each is short. */
const SHORT = 300;

class AudioPlayer {
  begin(_source, _interval, keepsSession) {
    this.keepsSession = keepsSession;
  }
  play() {
    session.isActive = true;
    playing.add(this);
    this.end = setTimeout(() => {
      playing.delete(this);
      leave(this);
      this.emit('playbackStatusUpdate', { currentTime: 1, duration: 1, didJustFinish: true });
    }, SHORT);
  }
  pause() {
    clearTimeout(this.end);
    playing.delete(this);
    leave(this);
  }
}

/** AudioModule.swift, deactivateSession: a sound that ends takes the session down, unless its player is told not to. */
const leave = ({ keepsSession }) => {
  if (!isIos || keepsSession) return;
  setTimeout(() => {
    if (!playing.size) session.isActive = false;
  }, 100);
};

class AudioRecorder {
  async prepareToRecordAsync() {
    this.file = `${folders.cache}/recording.m4a`;
    Object.assign(session, { category: 'playAndRecord', isActive: true });
  }
  record() {
    demand('microphone');
    this.since = Date.now();
  }
  getStatus() {
    return { canRecord: true, isRecording: true, durationMillis: Date.now() - this.since, metering: -20 };
  }
  async stop() {
    writeFileSync(this.file, 'a voice');
  }
  get uri() {
    return `file://${this.file}`;
  }
}

provideExpo('ExpoAudio', {
  classes: { AudioPlayer, AudioRecorder },
  async setAudioModeAsync({ allowsRecording, playsInSilentMode, shouldRouteThroughEarpiece }) {
    session.output = shouldRouteThroughEarpiece ? 'earpiece' : 'loudspeaker';
    const loud = allowsRecording ? 'playAndRecord' : 'playback';
    session.category = playsInSilentMode ? loud : 'ambient';
    phone.output = 'loudspeaker'; // AudioModule.kt, updatePlaySoundThroughEarpiece
  },
});

/** VideoManager.swift, setAudioSession: films are made for phones that do nothing else. It has a queue of its own. */
const watch = () =>
  void setTimeout(() => {
    session.category = 'playback';
  }, 70);

function turn(player, isPlaying) {
  player.emit('playingChange', { isPlaying, oldIsPlaying: !isPlaying });
  watch();
}

class VideoPlayer {
  async replaceAsync(source) {
    if (source) setTimeout(() => this.emit('statusChange', { status: 'readyToPlay' }), 50);
  }
  begin() {
    watch();
  }
  play() {
    turn(this, true);
    this.end = setTimeout(() => {
      turn(this, false);
      this.emit('playToEnd');
    }, SHORT);
  }
  pause() {
    clearTimeout(this.end);
    turn(this, false);
  }
  get availableAudioTracks() {
    return [];
  }
}
provideExpo('ExpoVideo', { classes: { VideoPlayer } });
