import { describe, expect, test, vi } from 'vitest';
import { SongModel } from '#/model/song';
import { ApiResponse } from './api_common';
import { expectRequests } from './expect_requests';
import { Fetcher } from './fetcher';
import { ktvAction } from './ktv_action';

const live = { live_id: 'l1' };
const song = new SongModel({ id: 5, singUid: 9 });

expectRequests({
  loggedIn: [
    [
      () => ktvAction.loadChooseSongData('l1', 2),
      'POST /api/play/ktv/recommend_song_list',
      { page: 2, size: 20, ...live },
    ],
    [() => ktvAction.loadReadyToSingData('l1'), 'POST /api/play/ktv/wait_song_list', live],
    [() => ktvAction.loadAlreadySingData('l1'), 'POST /api/play/ktv/sung_list', live],
    [() => ktvAction.loadReadyToSingData(''), null],
    [
      () => ktvAction.searchSongsWithContent('茉莉', 'l1'),
      'POST /api/play/ktv/search_song_list',
      { keyword: '茉莉', ...live },
    ],
    [() => ktvAction.searchSongsWithContent('', 'l1'), null],
    [() => ktvAction.ktvChooseSong('l1', 5), 'POST /api/play/ktv/choose_song', { ...live, song_id: 5 }],
    [() => ktvAction.playNextSong('l1', song), 'POST /api/play/ktv/next_song', { ...live, song_id: 5, sing_uid: 9 }],
  ],
});

describe('lists of songs', () => {
  const answered = (data: unknown, code = 0) =>
    vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(code, '无', data as never));
  const shown = async (loading: ReturnType<typeof ktvAction.loadAlreadySingData>) => {
    const page = await loading;
    return 'items' in page ? [page.items.map(({ id }) => id), page.next] : page.errorMsg;
  };

  test.each([
    [{ song_list: [{ id: 7 }, {}] }, [[7, undefined], 2]],
    [{ song_list: [{ id: 7 }], hasmore: false }, [[7], undefined]],
    [{ song_list: [], hasmore: true }, [[], undefined]],
    [{}, [[], undefined]],
    [undefined, [[], undefined]],
    [{ song_list: [{ id: 7 }, { sing_uid: '12' }] }, [[7], 2]],
  ])('proposed: %j', async (data, expected) => {
    answered(data);
    expect(await shown(ktvAction.loadChooseSongData('l1'))).toEqual(expected);
  });

  test.each([
    [[{ id: 7 }], 0, [[7], undefined]],
    [undefined, 0, [[], undefined]],
    [{ song: 1 }, 0, '无'],
    [[{ id: 7 }], 500, '无'],
  ])('waiting: %j with code %i', async (data, code, expected) => {
    answered(data, code);
    expect(await shown(ktvAction.loadReadyToSingData('l1'))).toEqual(expected);
  });
});
