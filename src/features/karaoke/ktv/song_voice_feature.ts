import { TrackKtv } from '#/control/track/track_ktv';
import { RoomFeature } from '#/features/room/room_feature';
import type { SongModel } from '#/model/song';
import { streamEngine } from '#/platform/stream/engine';
import { opened } from '#/utils/dialog_util';
import { isSinger } from './ktv_video_feature';
import { showSetKtvVoicePage } from './voice_sheet';

export type SongModelType = 'originalSinging' | 'accompaniment';

const START = { songModelType: 'accompaniment' as SongModelType, singSongVoice: 0.5, accompanimentVoice: 0.6 };
const { media, publisher } = streamEngine;

/** How the user sings: how loud he and the music are, and whether the recorded voice helps him. */
export class SetSongVoiceController extends RoomFeature {
  /** From 0 to 1. */
  singSongVoice = START.singSongVoice;
  accompanimentVoice = START.accompanimentVoice;
  songModelType = START.songModelType;
  #isApplied = false;
  #closePage = () => {};

  readonly showSetKtvVoicePage = () => {
    const { chatRoom } = this.room;
    if (chatRoom) this.#closePage = this.atClose(opened(() => showSetKtvVoicePage(chatRoom)).close);
  };

  /** It is for his own songs: between them the others hear him as ever. */
  override onNextSong(song: SongModel | undefined) {
    this.#setBack();
    if (!isSinger(song)) this.#closePage();
  }
  override onSongPlaying(song: SongModel | undefined) {
    if (!isSinger(song)) this.onNextSong(song);
  }

  override onGameChange() {
    this.#closePage();
    this.#setBack();
    Object.assign(this, START);
    this.update();
  }

  override onClose() {
    this.#setBack();
  }

  /** Microphone and player are those of all rooms. */
  #setBack() {
    if (!this.#isApplied) return;
    this.#isApplied = false;
    publisher.setCaptureVolume(100);
    media.setVolume(100);
  }

  get singSongShowVoice() {
    return Math.round(this.singSongVoice * 100);
  }
  get accompanimentShowVoice() {
    return Math.round(this.accompanimentVoice * 100);
  }

  readonly setSingSongVoice = (value: number) => {
    this.singSongVoice = value;
    this.#apply();
  };

  readonly setAccompanimentVoice = (value: number) => {
    this.accompanimentVoice = value;
    this.#apply();
  };

  #apply() {
    this.#isApplied = true;
    publisher.setCaptureVolume(this.singSongShowVoice * 2);
    media.setVolume(this.accompanimentShowVoice);
    this.update();
  }

  changeSongModel(type: SongModelType) {
    const isAlone = type === 'accompaniment';
    media.setAudioTrack(isAlone ? 1 : 0);
    this.songModelType = type;
    this.update();
    if (isAlone) TrackKtv.trackBanzou();
    else TrackKtv.trackOriginalSinging();
  }

  /** At the beginning of each of his songs. */
  setVoiceConfig() {
    this.#apply();
    this.changeSongModel(this.songModelType);
  }
}
