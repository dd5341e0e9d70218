import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { RoomController } from '#/features/room/room_controller';
import { testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { PartyRooms } from './party_rooms';

const ME = 7;
const room = (room_id: string, owner: number, more = {}) => ({
  room_id,
  live_id: `l${room_id}`,
  room_type: 'ROOMPLAY',
  room_name: `${room_id}的派对`,
  creator: { id: owner, nick: '柚' },
  status: 2,
  ...more,
});
let list: PartyRooms;

beforeEach(() => {
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, session: 's' });
  const page = { view: () => null };
  openApp({ '/index': page, '/party_room_list': page, '/play_room': page }, '/index');
  void nav.push('/party_room_list');
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(auctionAction, 'doSwitchGame').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(roomAction, 'doGetRoomPic').mockResolvedValue(new ApiResponse(0, '', { room_pic: 'mine.png' }));
  vi.spyOn(auctionAction, 'doGetQuickEntryRoomList').mockResolvedValue(
    new ApiResponse(0, '', { owner: [room('a', ME)], host: [room('a', ME), room('b', 8)] }),
  );
  list = new PartyRooms(nav.current).begin();
});
afterEach(() => {
  list.end();
  Dadavav.instance.currentLogonUser = undefined;
});

test("a user's own room isn't listed again among those that they host", async () => {
  await vi.waitFor(() => expect(list.rows.map((row) => row.role + row.room.roomId)).toEqual(['ownera', 'hostb']));
});

test("a host opens another person's room without a cover of their own, and enters it as a guest", async () => {
  vi.spyOn(roomAction, 'doCreate').mockImplementation(
    async (_name, _type, _official, owner) => new ApiResponse(0, '', { room: room('n', owner) }),
  );
  await list.enter(RoomInfo.fromJson(room('b', 8)));
  expect(nav.current).toMatchObject({
    name: '/play_room',
    args: { room_info: { roomPic: '' }, room_user: { role: 'audience' }, skip_join_morva_room: false },
  });
});

test('a room keeps its old cover if the answer about the cover is lost', async () => {
  vi.mocked(roomAction.doGetRoomPic).mockResolvedValue(new ApiResponse(-1));
  const made = room('o', ME, { room_pic: 'old.png' });
  vi.spyOn(roomAction, 'doCreate').mockResolvedValue(new ApiResponse(0, '', { room: made }));
  await list.enter(RoomInfo.fromJson(made));
  expect(nav.current).toMatchObject({ name: '/play_room', args: { room_info: { roomPic: 'old.png' } } });
});

test('a host who gives up an unfinished room opens that one anew', async () => {
  const create = vi.spyOn(roomAction, 'doCreate');
  create.mockResolvedValueOnce(new ApiResponse(1406, '', { room_id: 'u', live_id: 'lu' }));
  create.mockResolvedValueOnce(new ApiResponse(0, '', { room: room('u', ME) }));
  vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockResolvedValue(new ApiResponse(0, '', room('u', ME)));
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(false);
  await list.enter(RoomInfo.fromJson(room('b', 8)));
  expect(create.mock.calls.map(([name, , , owner, recreate]) => [name, owner, recreate])).toEqual([
    ['b的派对', 8, 0],
    ['u的派对', ME, 2],
  ]);
});

test('a room that was made with a notice waits for its host, unless the host opens another', async () => {
  const make = vi.spyOn(roomAction, 'doCreate');
  make.mockImplementation(async (name) => new ApiResponse(1205, '', { room: room(name.charAt(0), ME) }));
  const close = vi.spyOn(roomAction, 'doCloseRoom').mockResolvedValue(new ApiResponse(0));
  const choose = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValueOnce(undefined);
  const [a, b] = [room('a', ME), room('b', ME)].map((each) => RoomInfo.fromJson(each));
  await list.enter(b as RoomInfo);
  expect(nav.current.name).toBe('/party_room_list');
  choose.mockResolvedValue(false); // 立即开播
  await list.enter(a as RoomInfo);
  expect([make.mock.calls.length, nav.current.name]).toEqual([2, '/play_room']);
  const closed = close.mock.calls.map(([id]) => id);
  expect([closed.includes('b'), closed.includes('a')]).toEqual([true, false]);
  const { room_info } = nav.current.args as { room_info: RoomInfo };
  expect(registry.find(RoomController, 'a')?.roomInfo).toBe(room_info);
});
