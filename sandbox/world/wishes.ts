import { type Gift, giftOf } from './gifts';
import { Ctrl, tellRoom } from './room_messages';
import type { World } from './world';

/** Gifts that every host wishes for, and how many. */
const WISHES = [
  [4, 9],
  [9, 6],
  [12, 3],
] as const;
const CHANGED = 2;
const FULFILLED = 3;

export function wishesOf({ presents }: World, uid: number) {
  const received = new Map(presents.received(uid).map(({ gift, num }) => [gift.id, num]));
  return WISHES.flatMap(([id, expect_num]) => {
    const gift = giftOf(id);
    const current_num = received.get(id) ?? 0;
    return gift ? [{ gift_id: id, gift_name: gift.name, gift_icon: gift.icon, expect_num, current_num }] : [];
  });
}

/** Tells a host's room of a gift that counts for one of the host's wishes. */
export function tellWish(world: World, from: number, to: number, { id }: Gift, num: number) {
  const room = world.rooms.all().find(({ owner }) => owner === to);
  const wish = wishesOf(world, to).find(({ gift_id }) => gift_id === id);
  if (!room || !wish) return;
  const tell = (changed_type: number, more = {}) =>
    tellRoom(world, room, Ctrl.WishChanged, { user_id: to, changed_type, changed_value: { ...wish, ...more } });
  const before = wish.current_num - num;
  if (before >= wish.expect_num) return;
  tell(CHANGED);
  if (wish.current_num >= wish.expect_num) tell(FULFILLED, { finisher_id: from });
}
