import { TrackKtv } from '#/control/track/track_ktv';
import { RoomFeature } from '#/features/room/room_feature';
import { streamEngine } from '#/platform/stream/engine';
import { showSetKtvVoicePage } from './voice_sheet';

export type SongModelType = 'originalSinging' | 'accompaniment';

const START = { songModelType: 'accompaniment' as SongModelType, singSongVoice: 0.5, accompanimentVoice: 0.6 };
const { media, publisher } = streamEngine;

/** The singer's settings: the volumes of voice and music, and the song with or without the recorded voice. */
export class SetSongVoiceController extends RoomFeature {
  /** From 0 to 1. */
  singSongVoice = START.singSongVoice;
  accompanimentVoice = START.accompanimentVoice;
  songModelType = START.songModelType;

  readonly showSetKtvVoicePage = () => {
    const { chatRoom } = this.room;
    if (chatRoom) void showSetKtvVoicePage(chatRoom);
  };

  override onGameChange() {
    Object.assign(this, START);
    this.update();
  }

  /** When a song of the user begins. */
  setVoiceConfig() {
    this.#apply();
    this.changeSongModel(this.songModelType);
  }

  /** When it ends: microphone and player are as loud as in other rooms again. */
  resetVolumes() {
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
    publisher.setCaptureVolume(this.singSongShowVoice * 2);
    media.setVolume(this.accompanimentShowVoice);
    this.update();
  }

  changeSongModel(type: SongModelType) {
    const isAccompaniment = type === 'accompaniment';
    media.setAudioTrack(isAccompaniment ? 1 : 0);
    this.songModelType = type;
    this.update();
    if (isAccompaniment) TrackKtv.trackBanzou();
    else TrackKtv.trackOriginalSinging();
  }
}
