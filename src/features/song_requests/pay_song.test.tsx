import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { Controller } from '#/base/controller';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import type { RoomController } from '#/features/room/room_controller';
import { UserInfo } from '#/model/user';
import { showChooseSong } from './choose_song';
import { showPayment } from './pay_song';
import { anySong } from './song_sheet';

test('whoever taps on one song, and then on another below, pays for none by a button that has just come', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  showPayment({} as RoomController, { singer: new UserInfo(), song: anySong() });
  const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await wait(500);
  const isCovered = () => !!screen.getByText('立即点歌').closest('[role=button]')?.nextElementSibling;
  expect(isCovered()).toBe(true); // it has come to its place only just now
  await wait(150);
  expect(isCovered()).toBe(false);
});

test('the app chooses no singer for the user whom he has blocked', async () => {
  vi.spyOn(liveRoomRequestMusicAction, 'getSongSheetList').mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockImplementation((uid) => uid === 1);
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const onLiveItems = [0, 1, 2].map((id) => ({ position: id, onLiveUser: { publisher: new UserInfo({ id }) } }));
  const mic = Object.assign(new (class extends Controller {})(), { onLiveItems });
  act(() => showChooseSong({ onLiveUsersController: mic, roomInfo: {} } as unknown as RoomController));
  const singers = await screen.findAllByRole('radio');
  expect(singers.map((singer) => singer.getAttribute('aria-checked'))).toEqual(['false', 'false', 'true']);
});
