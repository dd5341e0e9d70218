import { Controller } from '#/base/controller';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserVoiceInfo } from '#/model/user_details';
import { isMuted } from '#/platform/device/muted';
import { files } from '#/platform/storage/files';
import { getEnterPersonalPageClickStopPlay, setEnterPersonalPageClickStopPlay } from '#/utils/prefs/profile';
import { VoicePlayManager } from './voice_play_manager';

/** Plays a voice signature. */
export class SignaturePlayer extends Controller {
  isPlaying = false;
  /** In milliseconds. */
  #position = 0;

  constructor(public voice: UserVoiceInfo) {
    super();
  }

  override onClose() {
    this.stop();
  }

  /** Seconds. */
  get remaining(): number {
    return Math.max(0, this.voice.voiceDuration - Math.floor(this.#position / 1000));
  }

  /** From 0 to 1. */
  get progress(): number {
    return Math.min(1, this.#position / 1000 / Math.max(1, this.voice.voiceDuration));
  }

  readonly tap = () => {
    if (this.isPlaying) this.stop();
    else this.play({ isVoice: true });
  };

  stop() {
    VoiceMsgPlayerManager.stopPlay(this);
  }

  /** `isVoice`: the user has asked for it, so that it plays on a muted phone, too. */
  protected play({ isVoice = false } = {}) {
    this.isPlaying = true;
    this.update();
    void VoiceMsgPlayerManager.play(this, () => this.addressOf(this.voice), {
      isVoice,
      onProgress: (position) => {
        this.#position = position;
        this.update();
      },
      onOver: () => {
        this.isPlaying = false;
        this.#position = 0;
        this.update();
      },
    });
  }

  protected addressOf(voice: UserVoiceInfo): Promise<string> {
    return VoicePlayManager.getPlayPath(voice);
  }
}

/** Plays the user's own signature, which may be a local file that isn't uploaded yet. */
export class OwnSignaturePlayer extends SignaturePlayer {
  protected override addressOf(voice: UserVoiceInfo) {
    const { voiceSignature } = voice;
    return voiceSignature.startsWith('http') ? super.addressOf(voice) : files.address(voiceSignature);
  }
}

/** Milliseconds on a profile before its voice begins. */
const MOMENT = 1000;

/** Begins by itself on a profile, unless the user is in a room or has stopped the last voice. */
export class ProfileSignaturePlayer extends SignaturePlayer {
  #cancelStart = () => {};

  override onInit() {
    void VoicePlayManager.getPlayPath(this.voice);
    if (RoomAgent.getLatestJoinRoom() || getEnterPersonalPageClickStopPlay()) return;
    this.#cancelStart = this.after(MOMENT, () => {
      if (!this.isPlaying && !isMuted()) this.play();
    });
  }

  override readonly tap = () => {
    setEnterPersonalPageClickStopPlay(this.isPlaying);
    if (this.isPlaying) this.stop();
    else this.play({ isVoice: true });
  };

  /** Another page has opened over the profile. This counts as stopping the voice. */
  cover() {
    this.#cancelStart();
    if (this.isPlaying) this.tap();
  }
}
