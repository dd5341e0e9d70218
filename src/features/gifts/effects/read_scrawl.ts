import { int, type Json, num, record } from '#/base/record';
import { GiftModel } from '#/model/gift';
import { priceOf, type Scrawl } from '#/model/scrawl';
import { readEach } from '#/utils/read_each';

class Spot extends record({ id: int(0), dx: num(0), dy: num(0) }) {}
class Size extends record({ screenWidth: num(0), screenHeight: num(0) }) {}

/** A drawing as a message tells of it. */
export function readScrawl(extra: Json): Scrawl {
  const gifts = new Map(readEach(extra.gifts, GiftModel).map((gift) => [gift.id, gift]));
  const points = readEach(extra.coord, Spot).map(({ id, dx, dy }) => {
    const { icon = '', price = 0 } = gifts.get(id) ?? {};
    return { dx, dy, giftId: id, giftIcon: icon, price };
  });
  const { screenWidth, screenHeight } = Size.fromJson(extra);
  return { price: priceOf(points), points, screenWidth, screenHeight };
}
