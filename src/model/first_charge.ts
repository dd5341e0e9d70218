import { every, ifAny, int, nested, num, record, text } from '#/base/record';

/** A picture that offers the first recharge. */
export class FirstChargeModel extends record({
  pic: text(''),
  /** In design units, as `width`. */
  high: num(0),
  width: num(0),
  giveType: int(0),
  /** 0 in live rooms, 1 on social pages. */
  sceneType: int(),
  banner: text(''),
}) {}

/** A notice of another user's recharge. */
export class FirstChargeTipModel extends record({ portrait: text(), content: text() }) {}

export class Items extends record({
  giftId: int(),
  title: text(),
  image: text(),
  /** Where it is 0, `expire` is shown. */
  price: int(),
  num: int(),
  /** In days. */
  expire: int(),
}) {}

/** The gift bag that comes with the first payment. */
export class FirstPayGiftModel extends record({
  bagId: int(),
  /** In yuan. */
  originalPrice: text(),
  items: ifAny(every(nested(() => Items))),
}) {}
