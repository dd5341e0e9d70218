import { initially, int, listOf, record, text } from '#/base/record';
import { inYuan } from './payment';

export type VipType = 'vip' | 'svip';

/** A price of a VIP membership. */
export class VipChargeModel extends record({
  chargeId: int(0),
  /** In fen. */
  priceAmount: int(0),
  priceDesc: text(''),
  pricePerDay: int(0),
  pricePerMonth: int(0),
  durationPre: text(''),
  /** "y" years, "d" days, others months. */
  durationUnit: text(''),
  durationNum: int(0),
  durationSuffix: text(''),
  desc: text(''),
  /** Address of a picture above the price. */
  label: text(''),
  labelDesc: text(''),
}) {
  /** In yuan, "19.9" or "20.0" for instance. */
  get price() {
    return inYuan(this.priceAmount);
  }
}

/** The prices of one kind of VIP. */
export class VipTotalChargeModel extends record({
  productNormal: listOf(() => VipChargeModel),
  productAutorenew: listOf(() => VipChargeModel),
  /** The plain VIP has no activity, and so none of these. */
  activityType: int(3),
  tagType: text('text'),
  tagValue: text(''),
}) {}

/** A price of the membership with one matchmaker. */
export class PrivateVipChargeModel extends record({
  chargeId: int(0),
  /** In yuan. */
  price: int(0),
  day: int(0),
  desc: text(''),
  /** Free turns on the mic in her public rooms. */
  link: int(0),
  /** Free minutes on the mic in her exclusive rooms. */
  duration: int(0),
}) {}

/** How many memberships a matchmaker has sold this month. */
export class UserVipOrderNumModal extends record({
  num: int(0),
  /** Missing to the next stage; 0 at the top. */
  nextNum: int(0),
  /** In yuan, paid out on `date`. */
  reward: int(0),
  date: initially('无', text('')),
}) {}

/** A price of a nobility rank. */
export class NoblePayment extends record({
  chargeId: int(),
  price: int(),
  /** In days. */
  circle: int(),
  /** Diamonds that come with it. */
  reback: int(),
}) {}
