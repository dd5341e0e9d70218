import { int, type Json, num, record, text } from '#/base/record';
import type { Scrawl } from '#/model/scrawl';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** Nobody can draw more. Of a drawing that claims to have more, so many are shown. */
const MOST = 300;

class Gift extends record({ id: int(0), icon: text(''), price: int(0) }) {}
class Spot extends record({ id: int(0), dx: num(0), dy: num(0) }) {}

/** A drawing as a message of its sender tells of it. */
export function readScrawl({ gifts, coord, price, fromUser, targetUser, ...size }: Json): Scrawl {
  const byId = new Map(readEach(first(gifts), Gift).map((gift) => [gift.id, gift]));
  return {
    price: Number(price) || 0,
    fromUser: UserInfo.fromJson(fromUser),
    targetUser: UserInfo.fromJson(targetUser),
    screenWidth: Number(size.screen_width) || 0,
    screenHeight: Number(size.screen_height) || 0,
    points: readEach(first(coord), Spot).map(({ id, dx, dy }) => {
      const { icon = '', price = 0 } = byId.get(id) ?? {};
      return { dx, dy, giftId: id, giftIcon: icon, price };
    }),
  };
}

const first = (list: unknown) => (Array.isArray(list) ? list.slice(0, MOST) : []);
