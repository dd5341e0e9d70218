import { int, type Json, num, record, text } from '#/base/record';
import type { Scrawl } from '#/model/scrawl';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** Nobody can draw more. Of a drawing that claims to have more, so many are shown. */
const MOST = 300;

class Gift extends record({ id: int(0), icon: text(''), price: int(0) }) {}
class Spot extends record({ id: int(0), dx: num(0), dy: num(0) }) {}

/** In points: no screen is larger, or nearly as small as what these leave out. */
const SCREENS = { least: 100, most: 10_000 };
const sizeOf = (value: unknown) => {
  const size = Number(value);
  return size >= SCREENS.least && size <= SCREENS.most ? size : 0;
};
const isOnScreen = ({ dx, dy }: Spot) => Math.max(Math.abs(dx), Math.abs(dy)) <= SCREENS.most;

/** A drawing as a message of its sender tells of it. */
export function readScrawl({ gifts, coord, price, fromUser, targetUser, ...size }: Json): Scrawl {
  const byId = new Map(readEach(first(gifts), Gift).map((gift) => [gift.id, gift]));
  return {
    price: Number.isSafeInteger(price) ? Math.max(0, Number(price)) : 0,
    fromUser: UserInfo.fromJson(fromUser),
    targetUser: UserInfo.fromJson(targetUser),
    screenWidth: sizeOf(size.screen_width),
    screenHeight: sizeOf(size.screen_height),
    points: readEach(first(coord), Spot)
      .filter(isOnScreen)
      .map(({ id, dx, dy }) => {
        const { icon = '', price = 0 } = byId.get(id) ?? {};
        return { dx, dy, giftId: id, giftIcon: icon, price };
      }),
  };
}

const first = (list: unknown) => (Array.isArray(list) ? list.slice(0, MOST) : []);
