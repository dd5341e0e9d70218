import { PermissionsAndroid } from 'react-native';
import type { PermissionStatus } from './permissions';

const { READ_PHONE_STATE } = PermissionsAndroid.PERMISSIONS;

/** The permission to read the phone's state and identity. Android doesn't tell whether it was ever asked for. */
export const phoneStatus = async (): Promise<PermissionStatus> =>
  (await PermissionsAndroid.check(READ_PHONE_STATE)) ? 'granted' : 'denied';

export const requestPhone = (): Promise<PermissionStatus> => PermissionsAndroid.request(READ_PHONE_STATE);
