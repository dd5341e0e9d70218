import { afterEach, expect, test } from 'vitest';
import { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { GiftRecordController } from './gift_record_feature';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

function record(role: 'host' | 'guest') {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
  return new GiftRecordController(new RoomController(new RoomInfo({ roomId: 'r', roomType: 'ROOM_COMPANY' }), role));
}
const rose = { id: 4, name: '玫瑰', num: 2, price: 10 };

/** Of what a message with these two numbers says: what the host and the guest have sent and got. */
test.each([
  [1, 2, [20, 0], [0, 20]],
  [2, 1, [0, 20], [20, 0]],
  [1, 1, [20, 20], [0, 0]],
  [2, 2, [0, 0], [20, 20]],
  [0, 1, [0, 0], [0, 0]],
  [1, 3, [0, 0], [0, 0]],
])('from %i to %i', (sender, receiver, host, guest) => {
  for (const [role, expected] of [['host', host] as const, ['guest', guest] as const]) {
    const gifts = record(role);
    gifts.handleGiftRecord({ gift: rose, sender, receiver });
    expect([gifts.sentRecord.total, gifts.receivedRecord.total]).toEqual(expected);
  }
});

test('what is no gift changes nothing, and a call that begins anew has none', () => {
  const gifts = record('host');
  gifts.handleGiftRecord({ gift: rose, sender: 2, receiver: 1 });
  gifts.handleGiftRecord({ gift: '花', sender: 2, receiver: 1 });
  expect(gifts.receivedRecord.data).toMatchObject([{ giftName: '玫瑰', num: 2 }]);
  gifts.reset();
  expect(gifts.receivedRecord.total).toBe(0);
});
