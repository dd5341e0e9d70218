import { ktvAction } from '#/api/ktv_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { TrackKtv } from '#/control/track/track_ktv';
import { untilAnswered } from '#/control/until_told';
import { RoomFeature } from '#/features/room/room_feature';
import { isMe } from '#/model/dadavav';
import type { SongModel } from '#/model/song';
import { streamEngine } from '#/platform/stream/engine';
import { AudioUtil } from '#/utils/audio_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { notify } from '../notices';

declare module '#/base/events' {
  interface AppEvents {
    play_applause_svga: undefined;
  }
}

/** Seconds between the server's message and the start of the song. */
const COUNT_DOWN = 3;
/** Shortest time between two applauses that the room is told of, in milliseconds. */
const APPLAUSE = 31_000;

const ERRORS: Record<number, string | undefined> = {
  [-1]: '文件格式不支持',
  [-2]: '路径不存在',
  [-3]: '文件无法解码',
  [-4]: '文件中没有可播放的音视频流',
  [-5]: '文件解析过程中出现错误',
};

type PlayMvState = 'normal' | 'readyToPlay' | 'playing';

const { media } = streamEngine;

/**
 * The stage of a chat room in KTV mode. The server names the next song, all phones count down, and the singer's plays it:
 * the others see and hear it with the singer's stream.
 */
export class KtvVideoController extends RoomFeature {
  videoPlayState: PlayMvState = 'normal';
  /** Stays set after the song is over. */
  currentPlaySong?: SongModel;
  readyCountDown = 0;
  readyToSingCount = 0;
  #stopCounting = () => {};
  #lastApplause = Number.NEGATIVE_INFINITY;

  /** On "切歌". The next song comes with the server's message. */
  readonly cutting = this.own(new Act(() => this.#cut()));

  override onInit() {
    this.atClose(streamEngine.on('playerBuffering', (isEmpty) => this.#logBuffering(isEmpty)));
    this.atClose(streamEngine.on('playerEnd', () => void this.#finish()));
    this.atClose(streamEngine.on('playerError', (code) => this.#fail(code)));
  }
  override onClose() {
    this.#clear();
  }
  override onGameChange() {
    this.#clear();
  }

  // Songs.

  override onSongChosen(song: SongModel | undefined) {
    this.readyToSingCount = song?.waitSongCount ?? this.readyToSingCount;
    this.update();
  }

  /** Singers can't join their own song in the middle. */
  override onSongPlaying(song: SongModel | undefined) {
    if (this.videoPlayState !== 'normal' && isSame(song, this.currentPlaySong)) return;
    this.#clear();
    if (!isPlayable(song)) return;
    this.currentPlaySong = song;
    if (!isSinger(song)) this.videoPlayState = 'playing';
    this.onSongChosen(song);
  }

  override onNextSong(song: SongModel | undefined) {
    this.#clear();
    this.onSongChosen(song);
    if (!isPlayable(song)) return Logger.info('服务器切歌消息: 没有歌曲');
    Logger.info(`服务器切歌消息: 有歌曲 songId = ${idOf(song)}`);
    const isMine = isSinger(song);
    if (isMine && !this.room.chatRoom?.slots.checkUserHasSlot(song.singUid)) return;
    this.currentPlaySong = song;
    this.videoPlayState = 'readyToPlay';
    this.readyCountDown = COUNT_DOWN;
    Logger.info(`playSong: 歌曲准备状态:songId =${idOf(song)}`);
    if (isMine) showToastWidget('轮到你唱歌啦～');
    this.#stopCounting = this.every(1000, () => this.#count(song));
  }

  #count(song: SongModel) {
    this.readyCountDown--;
    if (this.readyCountDown <= 0) {
      this.#stopCounting();
      this.videoPlayState = 'playing';
      if (isSinger(song)) void this.#play(song);
    }
    this.update();
  }

  async #play(song: SongModel) {
    this.room.chatRoom?.voice.setVoiceConfig();
    if (!(await this.room.streamAgent.publishing.handleCreateKTVRenderer())) return;
    Logger.info(`playSong: songId = ${idOf(song)}`);
    await media.play(song.resourceUrl);
  }

  /** This phone plays the song. */
  get #isPlayer(): boolean {
    return this.videoPlayState === 'playing' && isSinger(this.currentPlaySong);
  }

  /** The song has played on, but its picture was lost with the singer's stream. */
  override onBackOnMic() {
    if (this.#isPlayer) void this.room.streamAgent.publishing.handleCreateKTVRenderer();
  }

  /** Ends the countdown and the song. */
  #clear() {
    this.#stopCounting();
    if (this.#isPlayer) {
      void media.stop();
      this.room.streamAgent.publishing.handleDisposeKTVRenderer();
      this.room.chatRoom?.voice.resetVolumes();
    }
    this.videoPlayState = 'normal';
    this.update();
  }

  /** The song is over. The whole room waits for the next one, so a lost request is sent again. */
  async #finish() {
    const song = this.currentPlaySong;
    if (!isPlayable(song)) return;
    Logger.info(`onPlayMvEnd: ${nameOf(song)}`);
    void media.stop();
    const answer = await untilAnswered(this, () => ktvAction.playNextSong(this.roomInfo.liveId ?? '', song));
    if (!answer) return;
    Logger.info(`_playSongFinish: 切歌${answer.errorCode === 0 ? '成功' : '失败'} ${nameOf(song)}`);
    if (answer.errorCode !== 0) toastFailure({ errorMsg: answer.errorMsg || '切歌失败' });
  }

  #logBuffering(isEmpty: boolean) {
    const song = nameOf(this.currentPlaySong);
    Logger.info(isEmpty ? `播放onBufferBegin: ${song}` : `播放onBufferEnd: ${song}`);
  }

  #fail(code: number) {
    const reason = ERRORS[code];
    showToastWidget(`播放错误:${reason ?? code}`);
    Logger.error(`播放出错code=${code}, errorMsg = ${reason}, ${nameOf(this.currentPlaySong)}`);
  }

  // Buttons.

  /** Which buttons the user sees. */
  get getBottomControlType(): 'none' | 'singSing' | 'host' | 'normal' {
    if (!isPlayable(this.currentPlaySong)) return 'none';
    if (isSinger(this.currentPlaySong)) return 'singSing';
    return this.room.chatRoom?.currentUserIsManager ? 'host' : 'normal';
  }

  /** The button of the empty stage. */
  clickChooseSongs() {
    TrackKtv.trackKtvDiange();
    this.room.chatRoom?.songs.showChooseSongPage();
  }

  /** "我要唱歌" below the film. */
  readonly clickChooseSong = () => {
    this.clickChooseSongs();
    TrackKtv.trackKtvWoYaoDiange();
  };

  async #cut() {
    const song = this.currentPlaySong;
    Logger.info(`手动切歌---songId = ${idOf(song)}`);
    TrackKtv.trackCutSong();
    if (!isPlayable(song)) return;
    const answer = await ktvAction.playNextSong(this.roomInfo.liveId ?? '', song);
    Logger.info(`playNextSong: 切歌${answer.errorCode === 0 ? '成功' : '失败'}: songId=${idOf(song)}`);
    if (answer.errorCode !== 0) return toastFailure({ errorMsg: answer.errorMsg || '切歌失败,请稍后重试' });
    void media.stop();
    showToastWidget('切歌成功');
  }

  /** Each tap plays the effect on this phone, but the room is told only every `APPLAUSE` milliseconds. */
  clickApplause() {
    AudioUtil.playApplaud();
    emiter.emit('play_applause_svga');
    const { chatRoom, messageAgent } = this.room;
    const now = Date.now();
    if (!chatRoom || now - this.#lastApplause < APPLAUSE) return;
    this.#lastApplause = now;
    void messageAgent.sendChatRoomCtrlMessage(RoomMessageCtrlType.soundEmoji, this.roomInfo.roomId ?? '');
    void notify(chatRoom, 'applause', chatRoom.strip.people.singOnlineUsers[0]);
    TrackKtv.trackApplause();
  }
}

type Playable = SongModel & { id: number };

export const isPlayable = (song: SongModel | undefined): song is Playable =>
  song?.id !== undefined && song.resourceUrl !== '';

const isSinger = (song: SongModel | undefined): boolean => isMe(song?.singUid);

const isSame = (a: SongModel | undefined, b: SongModel | undefined) => a?.id === b?.id && a?.singUid === b?.singUid;

const nameOf = (song: SongModel | undefined) => `歌曲名称: ${song?.songTitle ?? ''}, 歌曲id = ${song?.id ?? ''}`;
const idOf = (song: SongModel | undefined) => `${song?.id ?? ''} -- songName = ${song?.songTitle ?? ''}`;
