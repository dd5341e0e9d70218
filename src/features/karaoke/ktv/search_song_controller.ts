/*
 * Holds the state of the song search: the text, the saved keywords, the songs found and which of
 * the three views is shown. A search runs through `searching`, which fills the list, and only then
 * does the view change.
 */
import { ktvAction } from '#/api/ktv_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import type { SongModel } from '#/model/song';
import {
  deleteKtvSearchSongHistory,
  getKtvSearchSongHistory,
  saveKtvSearchSongHistory,
} from '#/utils/prefs/other_rooms';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Earlier searches that are shown. */
const SHOWN = 20;

/** The search within the sheet of songs, and what the sheet shows: its lists, earlier searches, or what was found. */
export class KtvSearchSongController extends Controller {
  contentShowType: 'songs' | 'searchHistory' | 'searchNetWork' = 'songs';
  searchBarContent = '';
  searchHistoryList: readonly string[] = [];
  netSearchDataList: readonly SongModel[] = [];

  readonly searching = this.own(new Act((keyword: string) => this.#search(keyword), { to: (keyword) => keyword }));

  constructor(readonly liveId: string) {
    super();
  }

  /**
   * Leaving the results drops them, so a later search from the history that fails can't bring old
   * songs back.
   */
  setContentShowType(type: typeof this.contentShowType) {
    this.contentShowType = type;
    if (type !== 'searchNetWork') this.netSearchDataList = [];
    this.update();
  }

  // The search bar.

  readonly open = () => {
    // The history is loaded before the view changes, because the search field looks at its length
    // when it mounts to decide on the keyboard.
    this.searchHistorySongDtaList();
    this.setContentShowType('searchHistory');
  };

  readonly updateSearchBarContent = (text: string) => {
    this.searchBarContent = text;
    this.update();
  };

  readonly clear = () => {
    this.searchBarContent = '';
    this.open();
  };

  readonly cancel = () => {
    this.searchBarContent = '';
    this.setContentShowType('songs');
  };

  async searchSongContent(text = this.searchBarContent) {
    const keyword = text.trim();
    if (keyword) await this.searching.run(keyword);
    else showToastWidget('请先输入搜索歌曲名称');
    this.setContentShowType('searchNetWork');
  }

  async #search(keyword: string) {
    const found = await ktvAction.searchSongsWithContent(keyword, this.liveId);
    // The sheet may have been closed during the request; then no toast is shown and nothing is
    // saved.
    if (this.closed) return;
    if (!('items' in found)) return toastFailure({ errorMsg: found.errorMsg || '搜索歌曲数据失败,请稍后重试' });
    if (!found.items.length) return showToastWidget('暂时没有搜索到你要的歌曲哦~');
    // No `update` here: `setContentShowType` redraws after the run. Only keywords that found
    // something reach the history.
    this.netSearchDataList = found.items;
    saveKtvSearchSongHistory(keyword);
  }

  // Earlier searches.

  searchHistorySongDtaList() {
    this.searchHistoryList = getKtvSearchSongHistory().slice(0, SHOWN);
    this.update();
  }

  searchAgain(keyword: string) {
    this.searchBarContent = keyword;
    this.update();
    return this.searchSongContent(keyword);
  }

  deleteSearchHistory(keyword: string) {
    deleteKtvSearchSongHistory(keyword);
    // Reads the history anew instead of cutting the row out, so with 25 saved keywords the 21st
    // moves up into the 20 shown.
    this.searchHistorySongDtaList();
  }
}
