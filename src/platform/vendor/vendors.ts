import { settings } from '#/config/settings';

/**
 * These take the software of vendors, which the app doesn't bring: requests fail as unavailable. In development, pages of
 * the stand-in server take their place.
 */
export const vendors = {
  wechat: 'WeChat: login, sharing, payments, mini programs',
  alipay: 'Alipay payments',
  apple: 'purchases in the App Store',
  carrier: 'the login with the number of the SIM card',
  face: 'the check of a face against its owner',
};

export type Vendor = keyof typeof vendors;

export const standIns = settings.labPages;
