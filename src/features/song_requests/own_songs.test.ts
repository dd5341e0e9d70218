import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { liveRoomRequestMusicAction as api } from '#/api/live_room_request_music_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ChooseSongConfig } from '#/control/config/when_needed';
import { LiveRoomMineMusicListModel, LiveRoomMineMusicModel } from '#/model/song_request';
import * as toasts from '#/utils/toast/toast_util';
import { OwnSongs } from './own_songs';

/** What the server keeps. */
let kept: LiveRoomMineMusicModel[];
let own: OwnSongs;
const toast = vi.fn();
const names = (songs?: readonly LiveRoomMineMusicModel[]) => songs?.map((one) => one.song).join('');
const song = (name: string) => own.songs?.find((one) => one.song === name) as LiveRoomMineMusicModel;
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

beforeEach(async () => {
  kept = ['一', '二', '三'].map((name, i) => new LiveRoomMineMusicModel({ song: name, songId: i + 1 }));
  toast.mockReset();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast);
  vi.spyOn(DorvZTConfigManager.instance, 'chooseSongConfig', 'get').mockReturnValue(
    new ChooseSongConfig({ setSongLimitNum: 4 }),
  );
  vi.spyOn(api, 'getCurentUserSongList').mockImplementation(
    async () => new LiveRoomMineMusicListModel({ songList: [...kept] }),
  );
  vi.spyOn(api, 'setAndUpdatePersonSongList').mockImplementation(async (songs, name) => {
    await Promise.resolve();
    kept = [...songs, ...(name ? [new LiveRoomMineMusicModel({ song: name, songId: 9 })] : [])];
    return true;
  });
  own = new OwnSongs().begin();
  await settled();
});
afterEach(() => own.end());

test('a new order is sent once, when the singer is done with it', async () => {
  own.moveUp(song('三'));
  own.moveUp(song('三'));
  own.moveUp(song('三')); // the first stays where it is
  await settled();
  expect([names(own.songs), names(kept)]).toEqual(['三一二', '一二三']);
  own.end();
  await settled();
  expect(names(kept)).toBe('三一二');
  expect(api.setAndUpdatePersonSongList).toHaveBeenCalledOnce();
});

test('songs that couldn’t be loaded are not replaced by those that are added', async () => {
  vi.mocked(api.getCurentUserSongList).mockResolvedValue(undefined);
  const lost = new OwnSongs().begin();
  await settled();
  await lost.adding.run('四', () => {});
  lost.end();
  await settled();
  expect([lost.hasFailed, names(kept)]).toEqual([true, '一二三']);
});

test('an added song isn’t lost with the next change where the list couldn’t be read again', async () => {
  vi.mocked(api.getCurentUserSongList).mockResolvedValueOnce(undefined);
  const first = song('一');
  await own.adding.run('四', () => {});
  own.remove(first);
  await settled();
  expect([own.hasFailed, names(kept)]).toEqual([true, '一二三四']);
});

test('after a moment without a network, the next tap adds the song', async () => {
  vi.mocked(api.getCurentUserSongList).mockResolvedValueOnce(undefined);
  vi.mocked(api.setAndUpdatePersonSongList).mockResolvedValueOnce(false);
  for (let taps = 0; taps < 2; taps++) await own.adding.run('四', () => {});
  expect(names(kept)).toBe('一二三四');
});

test.each([
  ['', '歌名不能为空哦!'],
  ['二', '歌单中已有该歌曲，不能重复添加歌曲哦!'],
])('refuses "%s"', async (name, why) => {
  await own.adding.run(name, () => {});
  expect(toast).toHaveBeenCalledExactlyOnceWith(why);
  expect(names(kept)).toBe('一二三');
});

test('a full list takes no more', async () => {
  await own.adding.run('四', () => {});
  await own.adding.run('四', () => {});
  expect(toast).toHaveBeenCalledExactlyOnceWith('歌单最多添加4首歌哦！');
});
