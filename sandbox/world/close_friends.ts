import { type Gift, giftOf, gifts } from './gifts';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

/** Gifts by which people can be asked for a close friendship. */
export const closeFriendGifts = gifts.all.filter(({ price }) => price >= 52 && price <= 1314);

/** The one that somebody wants; whoever hasn't chosen is content with the first. */
export const closeFriendGiftOf = (world: World, uid: number): Gift | undefined =>
  giftOf(world.closeFriendGifts.get(uid) ?? 0) ?? closeFriendGifts[0];

/** Whoever gets it is a close friend from then on. */
export function befriend(world: World, from: number, to: number, gift: Gift) {
  if (closeFriendGiftOf(world, to)?.id !== gift.id) return;
  for (const bonds of [world.closeFriends, world.follows]) {
    bonds.set(from, to);
    bonds.set(to, from);
  }
  tellFriends(world, from, to);
}

const FRIENDSHIP = 18;

/** Both hear that they are friends now. */
export function tellFriends(world: World, a: number, b: number) {
  const tell = (me: number, uid: number) =>
    tellUser(world, me, PrivateCtrl.UserDataChanged, { changed_type: FRIENDSHIP, changed_value: { op_type: 1, uid } });
  tell(a, b);
  tell(b, a);
}
