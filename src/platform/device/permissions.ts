import { PermissionStatus as Answer, type PermissionResponse } from 'expo';
import { Camera } from 'expo-camera';
import { getForegroundPermissionsAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { getPermissionsAsync as albumStatus, requestPermissionsAsync as requestAlbum } from 'expo-media-library';
import { getPermissionsAsync as noticeStatus, requestPermissionsAsync as requestNotices } from 'expo-notifications';
import { Linking } from 'react-native';

/** `storage`: saving pictures to the album. */
export type Permission = 'camera' | 'microphone' | 'location' | 'storage' | 'notifications';

/** After `never_ask_again` the user can only grant it in the system's settings. */
export type PermissionStatus = 'undetermined' | 'granted' | 'denied' | 'never_ask_again';

export interface Permissions {
  status(permission: Permission): Promise<PermissionStatus>;
  /** Asks the user, one question after the other. */
  request(...permissions: Permission[]): Promise<PermissionStatus[]>;
  openSettings(): Promise<void>;
}

type Ask = () => Promise<PermissionStatus>;

const of =
  (ask: () => Promise<PermissionResponse>): Ask =>
  async () => {
    const { granted, status, canAskAgain } = await ask();
    if (granted) return 'granted';
    if (status === Answer.UNDETERMINED) return 'undetermined';
    return canAskAgain ? 'denied' : 'never_ask_again';
  };

const table: Record<Permission, [status: Ask, request: Ask]> = {
  camera: [of(Camera.getCameraPermissionsAsync), of(Camera.requestCameraPermissionsAsync)],
  microphone: [of(Camera.getMicrophonePermissionsAsync), of(Camera.requestMicrophonePermissionsAsync)],
  location: [of(getForegroundPermissionsAsync), of(requestForegroundPermissionsAsync)],
  storage: [of(() => albumStatus(true)), of(() => requestAlbum(true))],
  notifications: [of(noticeStatus), of(requestNotices)],
};

export const permissions: Permissions = {
  status: (permission) => table[permission][0](),
  async request(...wanted) {
    const answers: PermissionStatus[] = [];
    for (const permission of wanted) answers.push(await table[permission][1]());
    return answers;
  },
  openSettings: () => Linking.openSettings(),
};
