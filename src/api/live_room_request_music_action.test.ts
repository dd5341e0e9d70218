import { expect, test, vi } from 'vitest';
import { LiveRoomMineMusicModel, LiveRoomMusicianSingModel, LiveRoomSongModel, paidFor } from '#/model/song_request';
import { ApiResponse } from './api_common';
import { expectRequests } from './expect_requests';
import { Fetcher } from './fetcher';
import { liveRoomRequestMusicAction as api, SongChange } from './live_room_request_music_action';

const AT = '/api/play/roomplugin';
const song = new LiveRoomMineMusicModel({ song: '茉莉花', songId: 3 });
const listed = [{ song: '茉莉花', song_id: 3 }];

expectRequests({
  loggedIn: [
    [() => api.queryRoomPluginStatus('l1'), `POST ${AT}`, { liveid: 'l1', opt: 3 }],
    [() => api.startOrCloseRoomPlugin('l1', 2), `POST ${AT}`, { liveid: 'l1', plugin_id: 'song', opt: 2 }],
    [() => api.getRecordMusicList('l1', 2), `GET ${AT}/record_list?liveid=l1&page=2&page_size=20`, {}],
    [() => api.getSingerStatusInLiveRoom('l1'), `POST ${AT}/singer_status`, { live_id: 'l1' }],
    [
      () => api.setStartAndCompleteMusicState('l1', SongChange.complete, {}),
      `POST ${AT}/change_record`,
      { liveid: 'l1', op_type: 2 },
    ],
    [
      () => api.setStartAndCompleteMusicState('l1', SongChange.add, { singUid: 5, songId: 0, song: '随便唱' }),
      `POST ${AT}/change_record`,
      { liveid: 'l1', op_type: 4, song_uid: 5, song_id: 0, song: '随便唱' },
    ],
    [() => api.insertQueueSetting('l1', 'query'), `POST ${AT}/song_config`, { live_id: 'l1', op_type: 'query' }],
    [() => api.setAndUpdatePersonSongList([]), `POST ${AT}/user/song/list`, { opt: 2 }],
    [
      () => api.setAndUpdatePersonSongList([song], '送别'),
      `POST ${AT}/user/song/list`,
      { song_list: listed, new_song: { song: '送别' }, opt: 1 },
    ],
  ],
});

test.each([
  [{ total: 3, singing: [{ record_id: 'a' }], begin: [{ record_id: 'b' }], json: 1 }, [['b'], 3, 'a', 2]],
  [{ total: 0, begin: [], json: 0 }, [[], undefined, undefined, 0]],
  [{}, [[], undefined, undefined, 0]],
  [{ begin: [{ record_id: 'b' }, { record_id: 7 }] }, '无'],
])('a page of the queue, whole or not at all: %j', async (data, expected) => {
  vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(new ApiResponse(0, '无', data as never));
  const page = await api.getRecordMusicList('l1', 2);
  const shown =
    'items' in page
      ? [page.items.map(({ recordId }) => recordId), page.next, page.singing?.recordId, page.total]
      : page.errorMsg;
  expect(shown).toEqual(expected);
});

test.each([
  [{ exist: 0 }, true],
  [{ exist: 1 }, false],
  [{}, false],
])('a song that its singer has deleted: %j', async (data, expected) => {
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(0, '', data as never));
  expect(await api.checkSongAvailable(3, 5)).toBe(expected);
});

test('a gift names the song that it pays for', () => {
  const waiting = new LiveRoomMusicianSingModel({ recordId: 'r' }).paidWith(2);
  expect([paidFor(waiting), paidFor(new LiveRoomSongModel({ song: '送别', songId: 4 }))]).toEqual([
    { plugin_type: 1, op_type: 2, record_id: 'r' },
    { plugin_type: 1, op_type: 1, song_name: '送别', song_id: 4 },
  ]);
});
