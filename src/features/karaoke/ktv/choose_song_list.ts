import { ktvAction } from '#/api/ktv_action';
import { PagedRows } from '#/control/paged_rows';
import type { SongModel } from '#/model/song';
import type { ChooseSongController } from './choose_song_feature';

/** Proposed songs, the queue, and what was sung since the room has opened. */
export type ChooseSongPageShowType = 'introduce' | 'readyToSing' | 'alreadySing';

const SOURCES = {
  introduce: { load: 'loadChooseSongData', regret: '加载推荐歌曲数据失败,请稍后重试' },
  readyToSing: { load: 'loadReadyToSingData', regret: '加载待唱歌曲数据失败,请稍后重试' },
  alreadySing: { load: 'loadAlreadySingData', regret: '加载已唱歌曲数据失败,请稍后重试' },
} as const;

export class ChooseSongList extends PagedRows<SongModel> {
  constructor(
    readonly songs: ChooseSongController,
    readonly kind: ChooseSongPageShowType,
  ) {
    super();
  }

  override onInit() {
    super.onInit();
    this.songs.lists.add(this);
    this.atClose(() => this.songs.lists.delete(this));
  }

  protected override async load(page?: number) {
    const { load, regret } = SOURCES[this.kind];
    const songs = await ktvAction[load](this.songs.roomInfo.liveId ?? '', page);
    if ('items' in songs) return songs;
    const { errorCode, errorMsg } = songs;
    return { errorCode, errorMsg: errorMsg || (page ? '加载歌曲数据失败,请稍后重试' : regret) };
  }

  /** Two people can have chosen the same song, and one can have sung it twice. */
  protected override idOf(song: SongModel) {
    return this.kind === 'introduce' ? super.idOf(song) : song;
  }
}
