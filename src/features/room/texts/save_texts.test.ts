import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';
import { saveAuctionNotice, saveNotice } from './save_texts';

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
});
afterEach(() => RoomAgent.leaveAllRoom());

test('the server gets a notice without empty lines, the room gets it as it was written', async () => {
  const { said, toast } = testServices();
  const edit = vi.spyOn(roomAction, 'doEditRoomInfo').mockResolvedValue({ errorCode: 0 });
  const room = await enteredRoom({ roomType: 'SEVENROOM' }, [], 'host');
  expect(await saveNotice(room, '  \n ')).toBe(false);
  expect(await saveNotice(room, ' 今晚聊旅行\n\n\n带上照片 ')).toBe(true);
  expect(edit.mock.calls).toEqual([['r1', 'l1', { notice: '今晚聊旅行\n带上照片' }]]);
  const written = '今晚聊旅行\n\n\n带上照片';
  expect(room.roomInfo.notice).toBe(written);
  expect(said.at(-1)).toEqual(['changeLiveRoomInfo', 'r1', expect.objectContaining({ notice: written })]);
  expect(toast).toEqual(['请输入公告内容', '更新成功']);
});

test('a refused notice changes nothing', async () => {
  const { said, toast } = testServices();
  vi.spyOn(roomAction, 'doEditRoomInfo').mockResolvedValue({ errorCode: 12, errorMsg: '公告里有不能说的话' });
  const room = await enteredRoom({ notice: '旧的' }, [], 'host');
  expect(await saveNotice(room, '新的')).toBe(false);
  expect([room.roomInfo.notice, toast.at(-1), said.length]).toEqual(['旧的', '公告里有不能说的话', 0]);
});

test('the editor for an auction’s notice opens with what was saved last', async () => {
  testServices();
  vi.spyOn(auctionAction, 'doSetNotice').mockResolvedValue(new ApiResponse(0));
  const room = await enteredRoom({ roomType: 'ROOMPLAY' }, [], 'host');
  expect(await saveAuctionNotice(room, '今晚', ' 一起许愿 ')).toBe(true);
  expect(room.auction?.auctionModel).toMatchObject({ noticeTitle: '今晚', notice: '一起许愿' });
});
