/*
 * Holds the state of one voice row and decides what a tap does. On its start it finds out whether
 * the voice was heard and downloads a file that isn't there yet. `#play` turns to `#load` when the
 * file is missing, and `#load` returns to `#play` if playing was asked for meanwhile. The sound
 * belongs to `VoiceMsgPlayerManager`, which reports its end through `onOver`; only a natural end
 * passes on to the next voice.
 */
import { Controller } from '#/base/controller';
import type { ChatController } from '#/features/chat/chat_controller';
import { isMe } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ImMessageVoice } from '../messages';
import { ChatVoices } from './chat_voices';
import { audioFileLocalPath, idOf, keepVoice, voiceMsgEntityOf } from './kept_voices';
import { VoiceMsgDownloadManager } from './voice_msg_download_manager';
import { VoiceMsgPlayerManager } from './voice_msg_player_manager';

declare module '#/base/events' {
  interface AppEvents {
    /** Plays this message: the one before it has ended. */
    'voice-msg-auto-play-start': ImMessageVoice;
  }
}

/** The player of a voice message in the list. */
export class VoicePlayer extends Controller {
  status: 'none' | 'downloading' | 'downloadFailed' | 'playing' | 'playFailed' = 'none';
  /**
   * True until the store has answered, or heard voices would briefly show the dot of unheard ones.
   */
  isHeard = true;
  /** How much of it was played, from 0 to 1. */
  progress = 0;
  /**
   * Set when `#play` finds no file. The load that is running reads and clears it, also when it
   * fails.
   */
  #playsWhenLoaded = false;

  constructor(
    readonly voice: ImMessageVoice,
    readonly chat: ChatController,
  ) {
    super();
  }

  override async onInit() {
    // Compares objects, not ids: the event must carry the very row this player was made with.
    this.listen('voice-msg-auto-play-start', (voice) => {
      if (voice === this.voice) void this.#play();
    });
    this.isHeard = isMe(this.voice.sender.id) || (await voiceMsgEntityOf(this.voice))?.playStatus === 1;
    this.update();
    if (this.voice.remoteUrl && !(await audioFileLocalPath(this.voice))) await this.#load();
  }

  override onClose() {
    VoiceMsgPlayerManager.stopPlay(idOf(this.voice));
  }

  /**
   * An arrow property, so it can be handed on as a handler without its object. A tap during a
   * download ends in `#play`, which notes the wish to play.
   */
  readonly tap = () => {
    const { status, voice } = this;
    if (status === 'playing') return VoiceMsgPlayerManager.stopPlay(idOf(voice));
    if (status === 'downloadFailed') {
      showToastWidget('语音消息文件下载失败，正在重试下载');
      return void this.#load();
    }
    if (status === 'playFailed') showToastWidget('重试播放');
    if (voice.duration < 1000) return showToastWidget('音频文件时长过短，无法播放');
    void this.#play();
  };

  #show(status: VoicePlayer['status']) {
    this.status = status;
    this.progress = 0;
    this.update();
  }

  async #play() {
    if (this.status === 'playing') return;
    const path = await audioFileLocalPath(this.voice);
    if (this.closed) return;
    if (!path) {
      this.#playsWhenLoaded = true;
      return this.#load();
    }
    // A duration of 0 would give NaN at position 0. With 3000, position 1500 gives 0.5.
    const duration = this.voice.duration || 1;
    const isPlaying = await VoiceMsgPlayerManager.startPlay(idOf(this.voice), path, {
      onProgress: (position) => {
        this.progress = Math.min(position / duration, 1);
        this.update();
      },
      onOver: (how) => {
        this.#show(how === 'failed' ? 'playFailed' : 'none');
        if (how === 'failed') showToastWidget('语音消息文件损坏，无法播放');
        if (how === 'ended') void this.chat.part(ChatVoices)?.playNext(this.voice);
      },
    });
    // `onOver` has already set the status by then, for a failure as for a stop while the address
    // was looked up.
    if (!isPlaying) return;
    this.isHeard = true;
    this.#show('playing');
    await keepVoice(this.voice, { playStatus: 1 });
  }

  /** Plays it afterwards if it was tapped meanwhile. */
  async #load() {
    // The download under way will see `#playsWhenLoaded` itself, so a second one isn't needed.
    if (this.status === 'downloading') return;
    this.#show('downloading');
    const path = await VoiceMsgDownloadManager.startDownload(this.voice);
    if (this.closed) return;
    this.#show(path ? 'none' : 'downloadFailed');
    const isWanted = this.#playsWhenLoaded;
    this.#playsWhenLoaded = false;
    if (!path) showToastWidget('语音消息文件下载失败，请稍后重试');
    else if (isWanted) await this.#play();
  }
}
