import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import type { Json } from '#/base/record';
import { fastClickUtil } from '#/base/tap_guard';
import { RoomInfo } from '#/model/room';
import * as toast from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';
import { showRoomTopSheet } from './room_top_sheet';

const said = () => vi.mocked(toast.showToastWidget).mock.calls.map(([words]) => words);

beforeEach(() => {
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  vi.spyOn(toast, 'showToastWidget').mockReturnValue(undefined as never);
  vi.spyOn(roomAction, 'doPostTopRoom').mockResolvedValue(new ApiResponse(0));
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const configs = [{ data: [10] }, { data: [30, 60, 90] }, { key: 'top_room_time' }];
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(0, '', { configs }));
});

async function open(roomType: string, state: Json, code = 0) {
  vi.spyOn(roomAction, 'doPostIsTopRoom').mockResolvedValue(new ApiResponse(code, code ? '没有权限' : '', state));
  const roomInfo = new RoomInfo({ roomId: 'r', liveId: 'l', roomType });
  await act(async () => void showRoomTopSheet({ roomInfo } as RoomController));
}
const tap = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));

test.each([
  ['LIVE', undefined, 0, '在相亲页面'],
  ['PRIVATEVOICE', undefined, 0, '在专属页面'],
  ['ANGEL', '同时置顶', 1, '在交友&相亲页面'],
  ['ANGEL', '暂不需要', 0, '在交友页面'],
  ['ROOMCHAT', undefined, 0, ''],
])('%s, %s', async (kind, answer, all, where) => {
  await open(kind, { is_top: 0 });
  await tap('30分钟');
  if (answer) await tap(answer);
  expect(roomAction.doPostTopRoom).toHaveBeenLastCalledWith('l', 'r', 30, all);
  expect(said()).toEqual([`当前房间已成功置顶${where}`]);
});

test('a hot-pushed room counts as pinned', async () => {
  await open('LIVE', { is_top: 0, is_hot_room: 1 });
  expect([screen.queryByText('取消置顶'), screen.queryByText('30分钟')]).toEqual([expect.anything(), null]);
});

test('the sheet closes once the pin is lifted', async () => {
  let lift = () => {};
  vi.spyOn(roomAction, 'doPostCancelTopRoom').mockReturnValue(
    new Promise((done) => {
      lift = () => done(new ApiResponse(0));
    }),
  );
  await open('LIVE', { is_top: 1 });
  await tap('取消置顶');
  expect(screen.queryByText('房间置顶')).toBeTruthy();
  await act(async () => lift());
  expect([said(), screen.queryByText('房间置顶')]).toEqual([['当前房间已取消置顶'], null]);
});

test('without the state of the room nothing can be chosen', async () => {
  await open('LIVE', {}, 403);
  expect([screen.queryByText('30分钟'), screen.queryByText('取消置顶'), said()]).toEqual([null, null, []]);
});
