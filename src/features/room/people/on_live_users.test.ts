import { afterEach, beforeEach, expect, test } from 'vitest';
import { nav, showDialog } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { kindOf } from '#/model/room_kind';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';

beforeEach(() => {
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: 2, session: 's' });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const orders = <T>(items: readonly T[]): T[][] =>
  items.length < 2
    ? [[...items]]
    : items.flatMap((item, i) => orders(items.toSpliced(i, 1)).map((rest) => [item, ...rest]));

type Told = [uid: number, pos: number, since: number];

test.each<[what: string, told: Told[], seats: string]>([
  [
    'a guest who has changed seats',
    [
      [2, 3, 10],
      [2, 5, 20],
      [3, 3, 15],
    ],
    ',,,3,,2,',
  ],
  [
    'three who took the same seat',
    [
      [2, 4, 10],
      [3, 4, 30],
      [4, 4, 20],
    ],
    ',,,,3,,',
  ],
  [
    'somebody who claims the host’s seat',
    [
      [1, 0, 10],
      [2, 0, 20],
    ],
    '1,,,,,,',
  ],
])('%s: whatever comes first, everybody sees the same', async (_what, told, seats) => {
  for (const order of orders(told)) {
    const room = await enteredRoom({ owner: 1, roomType: 'SEVENROOM' });
    for (const [id, pos, since] of order) {
      const extra = JSON.stringify({ pos, publish_start_at: since });
      const user = new LiveRoomOnLiveUser(extra, new UserInfo({ id }), room.roomInfo, `${id} at ${since}`);
      room.onLiveUsersController.handleUserJoinLive(user);
    }
    const { onLiveItems } = room.onLiveUsersController;
    expect(onLiveItems.map(({ onLiveUser }) => onLiveUser?.publisher?.id ?? '').join()).toBe(seats);
    await RoomAgent.leaveAllRoom();
  }
});

test.each([
  ['LIVE', 3],
  ['PRIVATEVOICE', 3],
  ['ANGEL', 7],
  ['ROOMPLAY', 9],
  ['ROOMCHAT', 6],
  ['ROOM_COMPANY', 2],
])('%s has %d seats', (kind, count) => expect(kindOf(kind).seats).toBe(count));

test('a question about a guest on the mic closes once he has left it', async () => {
  const { onLiveUsersController: seats, stage, roomInfo } = await enteredRoom({ owner: 1 });
  for (const [pos, id] of [1, 2, 3].entries())
    seats.handleUserJoinLive(
      new LiveRoomOnLiveUser(JSON.stringify({ pos }), new UserInfo({ id }), roomInfo, `stream of ${id}`),
    );
  void nav.pushView('the room');
  const page = nav.current;
  const answer = seats.askWhileOnLive(2, () => showDialog<boolean>('whether he shall leave'));
  const dialog = nav.current;
  await stage.handleUserOffLive(seats.checkUserOnLive(3));
  expect(nav.current === dialog).toBe(true);
  await stage.handleUserOffLive(seats.checkUserOnLive(2));
  expect(nav.current === page).toBe(true);
  expect(await answer).toBeUndefined();
});
