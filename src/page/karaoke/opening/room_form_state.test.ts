import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { RoomController } from '#/features/room/room_controller';
import { testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ChatRoomFormState } from './room_form_state';
import { Topic } from './topics';

const ok = async () => new ApiResponse(0);
const topic = (id: number) => new Topic({ id, topic: `话题${id}` });

beforeEach(() => {
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  const page = { view: () => null };
  openApp({ '/index': page, '/open_chat_room': page, '/chat_room': page }, '/index');
  void nav.push('/open_chat_room');
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a room opens once, with what is chosen by then', async () => {
  const room = { room_id: 'r1', live_id: 'l1', room_type: 'ROOMCHAT', creator: { id: 7 } };
  const create = vi.spyOn(roomAction, 'doCreate').mockResolvedValue(new ApiResponse(0, '', { room }));
  const setTopic = vi.spyOn(roomAction, 'setChatTopic').mockImplementation(ok);
  const switchGame = vi.spyOn(auctionAction, 'doSwitchGame').mockImplementation(ok);
  const form = new ChatRoomFormState(nav.current, { openRoomType: 'KTV', topic: topic(1), notifyFans: true }).begin();
  form.choice = { openRoomType: 'KTV', topic: topic(2), notifyFans: false };
  await Promise.all([form.create(), form.create()]);
  form.end();
  expect(create.mock.calls).toEqual([['', 'ROOMCHAT', false, 7, 1, { gameType: 'ktv', isPush: 0 }]]);
  expect([setTopic.mock.calls, switchGame.mock.calls]).toEqual([[[2, 'l1']], [['l1', 'ktv', 7]]]);
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/chat_room']);
  expect(registry.find(RoomController, 'r1')?.publishing.isWilling).toBe(true); // nobody asks her about her first slot
});
