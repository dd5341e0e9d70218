import { int, type Json, num, record } from '#/base/record';
import { toldGift } from '#/control/told_gift';
import { GiftModel } from '#/model/gift';
import { priceOf, type Scrawl } from '#/model/scrawl';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** Nobody can draw more. Of a drawing that claims to have more, so many are shown. */
const MOST = 300;

class Spot extends record({ id: int(0), dx: num(0), dy: num(0) }) {}

/** In points: no screen is larger, or nearly as small as what these leave out. */
const SCREENS = { least: 100, most: 10_000 };
const sizeOf = (value: unknown) => {
  const size = Number(value);
  return size >= SCREENS.least && size <= SCREENS.most ? size : 0;
};
const isOnScreen = ({ dx, dy }: Spot) => Math.max(Math.abs(dx), Math.abs(dy)) <= SCREENS.most;

/** A drawing as a message of its sender tells of it. `drawn`: the gifts for drawings, which have pictures of their own. */
export async function readScrawl(
  { coord, fromUser, targetUser, ...size }: Json,
  drawn: readonly GiftModel[],
): Promise<Scrawl> {
  const spots = readEach(Array.isArray(coord) ? coord.slice(0, MOST) : [], Spot).filter(isOnScreen);
  const ids = [...new Set(spots.map(({ id }) => id))];
  const giftOf = async (id: number) => drawn.find((gift) => gift.id === id) ?? (await toldGift(new GiftModel({ id })));
  const gifts = new Map(await Promise.all(ids.map(async (id) => [id, await giftOf(id)] as const)));
  const points = spots.map(({ id, dx, dy }) => {
    const { icon = '', price = 0 } = gifts.get(id) ?? {};
    return { dx, dy, giftId: id, giftIcon: icon, price };
  });
  return {
    price: priceOf(points),
    fromUser: UserInfo.fromJson(fromUser),
    targetUser: UserInfo.fromJson(targetUser),
    screenWidth: sizeOf(size.screen_width),
    screenHeight: sizeOf(size.screen_height),
    points,
  };
}
