import { Linking } from 'react-native';

/** What other apps may be asked to open. */
const KNOWN = /^(https?|tel|mailto|weixin|alipays?):/i;

/** Has the phone open an address in another app: a browser, the telephone. False where that can't be done. */
export const openOutside = async (address: string): Promise<boolean> =>
  KNOWN.test(address) &&
  Linking.openURL(address).then(
    () => true,
    () => false,
  );
