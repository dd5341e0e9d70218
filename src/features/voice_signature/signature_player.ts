import { Controller } from '#/base/controller';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserVoiceInfo } from '#/model/user_details';
import { isMuted } from '#/platform/device/muted';
import { files } from '#/platform/storage/files';
import { getEnterPersonalPageClickStopPlay, setEnterPersonalPageClickStopPlay } from '#/utils/prefs/profile';
import { VoicePlayManager } from './voice_play_manager';

/** Plays the voice with which somebody presents himself. */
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

  /** One that begins by itself is as quiet as the phone. */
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

/** The user's own, which may not have been sent yet. */
export class OwnSignaturePlayer extends SignaturePlayer {
  protected override addressOf(voice: UserVoiceInfo) {
    const { voiceSignature } = voice;
    return voiceSignature.startsWith('http') ? super.addressOf(voice) : files.address(voiceSignature);
  }
}

/** How long one looks at a profile before its voice begins. */
const MOMENT = 1000;

/** On a profile it begins by itself, unless one is in a room or has stopped the last one. */
export class ProfileSignaturePlayer extends SignaturePlayer {
  #isCovered = false;

  override onInit() {
    void VoicePlayManager.getPlayPath(this.voice);
    if (RoomAgent.getLatestJoinRoom() || getEnterPersonalPageClickStopPlay()) return;
    this.after(MOMENT, () => {
      if (!this.#isCovered && !this.isPlaying && !isMuted()) this.play();
    });
  }

  override readonly tap = () => {
    setEnterPersonalPageClickStopPlay(this.isPlaying);
    if (this.isPlaying) this.stop();
    else this.play({ isVoice: true });
  };

  /** Another page lies above: whoever left a voice wants no other. */
  cover() {
    this.#isCovered = true;
    if (this.isPlaying) this.tap();
  }

  uncover() {
    this.#isCovered = false;
  }
}
