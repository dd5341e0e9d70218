import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserVoiceInfo } from '#/model/user_details';
import { playSound, type Sound, type SoundOptions } from '#/platform/media/player';
import { files } from '#/platform/storage/files';
import { getEnterPersonalPageClickStopPlay, setEnterPersonalPageClickStopPlay } from '#/utils/prefs/profile';
import { VoicePlayManager } from './voice_play_manager';

/** Plays the voice with which somebody presents himself. */
export class SignaturePlayer extends Controller {
  isPlaying = false;
  /** In milliseconds. */
  #position = 0;
  #sound?: Sound;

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
    else void this.play({ isVoice: true });
  };

  stop() {
    this.#sound?.stop();
    this.#sound = undefined;
    this.isPlaying = false;
    this.#position = 0;
    this.update();
  }

  /** One that begins by itself is as quiet as the phone. */
  protected async play(options: Pick<SoundOptions, 'isVoice'> = {}) {
    const { voice } = this;
    VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
    this.isPlaying = true;
    this.update();
    try {
      const address = await this.addressOf(voice);
      if (!this.isPlaying || this.#sound || voice !== this.voice) return;
      this.#sound = playSound(address, {
        ...options,
        onProgress: (position) => {
          this.#position = position;
          this.update();
        },
        onEnd: () => this.stop(),
        onFail: (error) => this.#fail(error),
      });
    } catch (error) {
      this.#fail(error);
    }
  }

  protected addressOf(voice: UserVoiceInfo): Promise<string> {
    return VoicePlayManager.getPlayPath(voice);
  }

  #fail(error: unknown) {
    Logger.error(`a voice signature can't be played: ${error}`);
    this.stop();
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
      if (!this.#isCovered && !this.isPlaying) void this.play();
    });
  }

  override readonly tap = () => {
    setEnterPersonalPageClickStopPlay(this.isPlaying);
    if (this.isPlaying) this.stop();
    else void this.play({ isVoice: true });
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
