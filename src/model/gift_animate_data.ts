import { given, record } from '#/base/record';
import type { GiftModel } from './gift';
import type { UserInfo } from './user';

/** A gift as it is announced, under the keys of messages and web pages. */
interface GiftEvent {
  sender?: string;
  recipient?: string;
  gift: GiftModel;
  avatar?: string;
  is_local?: boolean;
  recipient_user?: UserInfo;
  send_user?: UserInfo;
  isFindGift?: boolean;
}

/** A gift as a room shows it: who gives what to whom. */
export class GiftAnimateData extends record({
  giftModel: given<GiftModel>(),
  sendUserInfo: given<UserInfo | undefined>(),
  recipientUserInfo: given<UserInfo | undefined>(),
  sendUserName: given(''),
  recipientName: given(''),
  sendUserAvatar: given(''),
  /** The logged-in user has sent it, from here. */
  isLocal: given(false),
  /** Of a gift that is sent in a row: so many by now. */
  count: given(1),
  /** Gifts of one tag are sent in one row. */
  tag: given(''),
  /** Out of a lucky draw. */
  isFindGift: given(false),
}) {
  static fromGift(event: GiftEvent, count: number): GiftAnimateData {
    return new GiftAnimateData({
      giftModel: event.gift,
      sendUserInfo: event.send_user,
      recipientUserInfo: event.recipient_user,
      sendUserName: event.sender ?? '',
      recipientName: event.recipient ?? '',
      sendUserAvatar: event.avatar ?? '',
      isLocal: event.is_local ?? false,
      count,
      tag: event.gift.giftTag,
      isFindGift: event.isFindGift ?? false,
    });
  }
}
