import { at, given, int, list, nested, onOff, record, text } from '#/base/record';
import { GiftModel } from './gift';

export class GiftBagItem extends record({ description: text(''), picUrl: text('') }) {}

/** A gift bag for new users. */
export class NewUserGiftBagItem extends record({
  /** 0: it isn't offered. Below 0, everywhere but by the button in rooms. */
  needTrigger: int(0),
  backgroundPicUrl: text(''),
  /** Until the offer ends, from when the server told it. */
  remainingSeconds: int(0),
  /** The same as a time, in milliseconds. */
  endsAt: given(0),
  successBackgroundPicUrl: text(''),
  bagHeader: nested(() => GiftBagItem),
  bagContents: list(nested(() => GiftBagItem)),
  bagBottom: list(nested(() => GiftBagItem)),
  giftContents: list(nested(() => GiftModel)),
  /** Shown until the countdown begins. */
  countDownString: text(''),
}) {}

/** Pictures that ask new users to tell about themselves. */
export class NewUserFillInfoModel extends record({
  privateFlagUrl: text(''),
  firstShowUrl: text(''),
  introduceUserUrl: text(''),
  isOnOff: at('onoff', onOff),
  /** Behind the visitor page's tip. */
  fillInfoClose: text(''),
}) {}
