import { Linking } from 'react-native';

/** Links that other apps may open. */
const KNOWN = /^(https?|tel|mailto|weixin|alipays?):/i;

/** Opens a link in another app, such as the browser or the telephone. False if that isn't possible. */
export const openOutside = async (address: string): Promise<boolean> =>
  KNOWN.test(address) &&
  Linking.openURL(address).then(
    () => true,
    () => false,
  );
