import { type Gift, giftOf, gifts } from './gifts';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

/** Gifts by which people can be asked for a close friendship. */
export const closeFriendGifts = gifts.all.filter(({ price }) => price >= 52 && price <= 1314);

/** The gift that a user wants, by default the first. */
export const closeFriendGiftOf = (world: World, uid: number): Gift | undefined =>
  giftOf(world.closeFriendGifts.get(uid) ?? 0) ?? closeFriendGifts[0];

/** Makes the two close friends if the gift is worth what the receiver wants. */
export function befriend(world: World, from: number, to: number, gift: Gift) {
  const wanted = closeFriendGiftOf(world, to);
  if (!wanted || gift.price < wanted.price || world.closeFriends.has(from, to) || world.blocks.has(to, from)) return;
  for (const bonds of [world.closeFriends, world.follows]) {
    bonds.set(from, to);
    bonds.set(to, from);
  }
  tellFriends(world, from, to);
}

export function unfriend(world: World, a: number, b: number) {
  world.closeFriends.set(a, b, false);
  world.closeFriends.set(b, a, false);
  tellFriends(world, a, b, false);
}

/** Makes sample people close friends, and the first two of them a couple. */
export function sampleCircle(world: World, nicks: readonly string[]) {
  const circle = nicks.flatMap((nick) => world.named(nick) ?? []);
  for (const one of circle) for (const other of circle) world.closeFriends.set(one.id, other.id);
  const [a, b] = circle;
  if (!a || !b) return;
  for (const [one, { id: uid, nick, portrait }] of [
    [a, b],
    [b, a],
  ] as const)
    Object.assign(one, { lover: { uid, nick, portrait, level: 2 } });
}

const FRIENDSHIP = 18;

/** Tells both that they are friends now, or no longer. */
export function tellFriends(world: World, a: number, b: number, areFriends = true) {
  const changed_value = { op_type: areFriends ? 1 : 0 };
  const tell = (me: number, uid: number) =>
    tellUser(world, me, PrivateCtrl.UserDataChanged, {
      changed_type: FRIENDSHIP,
      changed_value: { ...changed_value, uid },
    });
  tell(a, b);
  tell(b, a);
}
