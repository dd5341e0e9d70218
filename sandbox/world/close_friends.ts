import { type Gift, giftOf, gifts } from './gifts';
import type { World } from './world';

/** Gifts by which people can be asked for a close friendship. */
export const closeFriendGifts = gifts.all.filter(({ price }) => price >= 52 && price <= 1314);

/** The one that somebody wants; whoever hasn't chosen is content with the first. */
export const closeFriendGiftOf = (world: World, uid: number): Gift | undefined =>
  giftOf(world.closeFriendGifts.get(uid) ?? 0) ?? closeFriendGifts[0];

/** Whoever gets it is a friend from then on. */
export function befriend(world: World, from: number, to: number, gift: Gift) {
  if (closeFriendGiftOf(world, to)?.id !== gift.id) return;
  world.follows.set(from, to);
  world.follows.set(to, from);
}
