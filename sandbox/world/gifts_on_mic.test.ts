/*
 * Checks what gifts to a woman on the mic set off: messages to the room about the pair and her
 * rank, and the two following each other. Each test builds its own world with a host, a woman and
 * a man, seats both guests and lets him give.
 */
import { expect, test, vi } from 'vitest';
import { befriend } from './close_friends';
import { giftOf } from './gifts';
import { Ctrl } from './room_messages';
import { World } from './world';

test('gifts for a woman on the mic show her rank in the room, and make her and the man friends once', () => {
  const world = new World();
  const [host, woman, man] = ([1, 1, 2] as const).map((gender, i) => world.settle(`${i}`, gender, i ? 0 : 1));
  // The first gift from 99 on is the bouquet at exactly 99, so flower and bouquet together pass
  // the limit.
  const [flower, bear] = [giftOf(4), world.giftShop.list(false).find(({ price }) => price >= 99)];
  if (!host || !woman || !man || !flower || !bear) throw new Error('a part of the sample world is missing');
  const room = world.rooms.open(host.id, 'LIVE', {});
  world.rooms.sit(room, woman);
  world.rooms.sit(room, man);
  world.money.earn(man.id, 'diamond', 99_999, '充值');
  const sent = vi.spyOn(world.messages, 'sendRoom').mockReturnValue();
  const told = (kind: number) =>
    sent.mock.calls.flatMap(([, , , body]) =>
      'ctrl' in body && body.ctrl === kind && 'extra' in body ? body.extra : [],
    );
  // The flower brings the pair to 10 of 99. The first bouquet makes it 109, reported as 99 with
  // success, and the second one adds no further message.
  for (const gift of [flower, bear, bear]) world.presents.give(man.id, [woman.id], gift);
  expect(told(Ctrl.SayLove)).toMatchObject([
    { type: 2, data: { intimate: flower.price, total: 99, success: 0 } },
    { type: 3, data: { intimate: 99, total: 99, success: 1 } },
  ]);
  // Unlike the closeness, the rank isn't cut off at 99: 10 + 2 * 99 = 208.
  const total = flower.price + 2 * bear.price;
  expect(told(Ctrl.GiftRank).at(-1)).toMatchObject({
    rank_list: [{ uid: woman.id, received_diamond: total, guard_list: [{ uid: man.id, diamond: total }] }],
  });
  expect(world.follows.mutual(man.id, woman.id)).toBe(true);
});

test('no gift makes a woman follow a man whom she has blocked', () => {
  const world = new World();
  const [host, woman, man] = ([1, 1, 2] as const).map((gender, i) => world.settle(`${i}`, gender, i ? 0 : 1));
  const gift = world.giftShop.list(false).find(({ price }) => price >= 99);
  if (!host || !woman || !man || !gift) throw new Error('a part of the sample world is missing');
  const room = world.rooms.open(host.id, 'LIVE', {});
  for (const guest of [woman, man]) world.rooms.sit(room, guest);
  world.blocks.set(woman.id, man.id);
  // Tries both ways to a friendship, the direct call and a gift that is large enough for it.
  befriend(world, man.id, woman.id, gift);
  world.presents.give(man.id, [woman.id], gift);
  expect(world.follows.has(woman.id, man.id)).toBe(false);
});
