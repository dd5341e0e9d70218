import { isMap, type Json } from '#/base/record';
import { GiftModel } from '#/model/gift';
import {
  LiveRoomChooseSongHotRankModel,
  LiveRoomChooseSongSheetModel,
  LiveRoomChooseSongStatisticsModel,
  LiveRoomMineMusicListModel,
  type LiveRoomMineMusicModel,
  LiveRoomMusicianListModel,
  type LiveRoomMusicianSingModel,
  LiveRoomPluginModel,
  LiveRoomSingerStatusModel,
  type LiveRoomSongGiftModel,
  type LiveRoomSongModel,
} from '#/model/song_request';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ApiResponse } from './api_common';
import { NewGiftStatusManager } from './new_gifts';
import { filled, get, given, ownId, post, when } from './request';

const PAGE = 20;

/** As `PagedRows` takes it. What has failed, or can't be read, is the answer itself. */
type Paged<P> = Promise<P | ApiResponse>;
interface Page<T> {
  items: T[];
  next?: number;
  total?: number;
}
export interface SongQueuePage extends Page<LiveRoomMusicianSingModel> {
  singing?: LiveRoomMusicianSingModel;
}
export interface SongSheetPage extends Page<LiveRoomSongModel> {
  /** Of all pages. */
  count: number;
  /** The least that the singer sings for. */
  songGift?: LiveRoomSongGiftModel;
}

/** What becomes of a wish for a song. */
export enum SongChange {
  start = 1,
  complete,
  delete,
  /** The host makes a wish without paying. */
  add,
  setScore,
}

/** Of the prices for being sung first. `reset` also takes back what was paid. */
export type InsertQueueHandleSetting = 'query' | 'update' | 'reset';

/** Asking the singers of a room for songs. */
export const liveRoomRequestMusicAction = {
  /** What rooms can have. */
  async getRoomPlugin(): Promise<LiveRoomPluginModel[] | undefined> {
    const answer = await get('/api/play/roomplugin');
    return answer.read(({ list }) => readEach(list, LiveRoomPluginModel));
  },

  /** What is on in a room: "song", or nothing. Without an answer it isn't known. */
  async queryRoomPluginStatus(liveId: string): Promise<string | undefined> {
    const answer = await post('/api/play/roomplugin', { liveid: liveId, opt: 3 });
    if (answer.isUnknown) return;
    if (answer.errorCode !== 0 && answer.errorMsg) showToastWidget(answer.errorMsg);
    return answer.readOr('', ({ plugin_id }) => String(plugin_id ?? ''));
  },

  /** `opt`: 1 on, 2 off. A refusal is shown. */
  async startOrCloseRoomPlugin(liveId: string, opt: 1 | 2): Promise<boolean> {
    const answer = await post('/api/play/roomplugin', { liveid: liveId, plugin_id: 'song', opt });
    return succeeds(answer, '操作失败, 请稍后重试!');
  },

  /** Everybody in the room sees ten seconds run down. */
  countdownAction: (liveId: string) => post('/api/play/roomplugin/count_down', { liveid: liveId }),

  /** The queue. All of a page or none of it: with gaps, it would tell wrong places. */
  async getRecordMusicList(liveId: string, page = 1): Paged<SongQueuePage> {
    const answer = await get('/api/play/roomplugin/record_list', { liveid: liveId, page, page_size: PAGE });
    const read = (data: Json) => {
      const { begin: items = [], json, singing: [singing] = [], total = 0 } = LiveRoomMusicianListModel.fromJson(data);
      const next = json === 1 ? page + 1 : undefined;
      return { items, next, singing, total: singing ? total - 1 : total }; // it counts among them
    };
    return answer.read(read) ?? answer;
  },

  async getSingerStatusInLiveRoom(liveId: string): Promise<LiveRoomSingerStatusModel[] | undefined> {
    const answer = await post<unknown>('/api/play/roomplugin/singer_status', { live_id: liveId });
    return answer.read((data) => readEach(data, LiveRoomSingerStatusModel));
  },

  /** The songs that a user sings. */
  async getSongSheetList(liveId: string, uid: number, page = 1): Paged<SongSheetPage> {
    const place = { liveid: liveId, uid, page, page_size: PAGE };
    const answer = await get('/api/play/roomplugin/song_list', place);
    succeeds(answer, '获取失败, 请稍后重试!');
    const read = (data: Json) => {
      const { count = 0, songList: items = [], songGift } = LiveRoomChooseSongSheetModel.fromJson(data);
      return { items, next: items.length && count > page * PAGE ? page + 1 : undefined, count, songGift };
    };
    return answer.read(read) ?? answer;
  },

  /** The 20 who have paid most for a wish. */
  async getSongHotRankList(liveId: string, recordId: string): Paged<Page<LiveRoomChooseSongHotRankModel>> {
    const place = { liveid: liveId, record_id: recordId, page: 1, page_size: PAGE };
    const answer = await get<unknown>('/api/play/roomplugin/record_rank', place);
    if (answer.errorCode !== 0) return answer as ApiResponse;
    return { items: readEach(answer.data, LiveRoomChooseSongHotRankModel) };
  },

  /** `score`: how much counts as paid. `song`, `songId` and `singUid`: what the host wishes for, and from whom. */
  setStartAndCompleteMusicState: (
    liveId: string,
    change: SongChange,
    about: { recordId?: string; songId?: number; singUid?: number; score?: number; song?: string },
  ) =>
    post('/api/play/roomplugin/change_record', {
      liveid: liveId,
      op_type: change,
      record_id: given(about.recordId),
      song_uid: given(about.singUid),
      song_id: given(about.songId),
      score: given(about.score),
      song: given(about.song),
    }),

  insertQueueSetting: (
    liveId: string,
    setting: InsertQueueHandleSetting,
    { curPrice, lowPrice, mode }: { curPrice?: number; lowPrice?: number; mode?: number } = {},
  ) =>
    post('/api/play/roomplugin/song_config', {
      live_id: liveId,
      op_type: setting,
      low_price: given(lowPrice),
      mode: given(mode),
      cur_price: given(curPrice),
    }),

  async getStatisticsData(liveId: string): Promise<LiveRoomChooseSongStatisticsModel | undefined> {
    const { errorCode, data } = await post('/api/play/roomplugin/song_count', { liveid: liveId });
    return errorCode === 0 ? LiveRoomChooseSongStatisticsModel.fromJson(isMap(data) ? data : {}) : undefined;
  },

  /** What the user sings. A refusal is shown. */
  async getCurentUserSongList(): Promise<LiveRoomMineMusicListModel | undefined> {
    const answer = await get('/api/play/roomplugin/user/song/list');
    succeeds(answer, '获取失败, 请稍后重试!');
    return answer.read((data) => LiveRoomMineMusicListModel.fromJson(data));
  },

  /** With a name, that song joins the list (1); without one, the list takes the place of the former (2). */
  async setAndUpdatePersonSongList(songs: readonly LiveRoomMineMusicModel[], songName?: string): Promise<boolean> {
    const opt = songName === undefined ? 2 : 1;
    const answer = await post('/api/play/roomplugin/user/song/list', {
      song_list: filled(songs.map((song) => song.toJson())),
      new_song: when(opt === 1, { song: songName }),
      opt,
    });
    return succeeds(answer, '修改失败, 请稍后重试!');
  },

  /** True if the song is no longer in its singer's list, despite the name. */
  async checkSongAvailable(songId: number, singUid: number): Promise<boolean> {
    const answer = await post('/api/play/roomplugin/check_song', { songid: songId, uid: singUid });
    return answer.readOr(false, ({ exist }) => exist === 0);
  },

  /** What the user holds already and may ask for a song with, worth at least so many diamonds. */
  async getPackList(giftPrice: number): Promise<GiftModel[] | undefined> {
    const wanted = { type: 1, uid: ownId, scene_type: 0, gift_price: giftPrice };
    const answer = await post<unknown>('/api/gift/get/active/list', wanted);
    if (answer.data == null) return answer.errorCode === 0 ? [] : undefined;
    NewGiftStatusManager.bagHasNewGift = answer.json.bag_red_dot_status === 1;
    return answer.read((data) => readEach(data, GiftModel));
  },
};

function succeeds({ errorCode, errorMsg }: Pick<ApiResponse, 'errorCode' | 'errorMsg'>, why: string): boolean {
  if (errorCode !== 0) showToastWidget(errorMsg || why);
  return errorCode === 0;
}
