import { currentPlace } from './location';
import type { Permission, PermissionStatus, Permissions } from './permissions';

/** The browser's names. The other permissions don't exist there. */
const NAMES: Partial<Record<Permission, string>> = {
  camera: 'camera',
  microphone: 'microphone',
  location: 'geolocation',
  notifications: 'notifications',
};

const STATUS: Record<PermissionState, PermissionStatus> = {
  granted: 'granted',
  prompt: 'undetermined',
  denied: 'never_ask_again',
};

/** What the user has allowed since the page opened: Safari and Firefox go on answering "prompt". */
const allowed = new Set<Permission>();

async function status(permission: Permission): Promise<PermissionStatus> {
  const name = NAMES[permission];
  if (!name || allowed.has(permission)) return 'granted';
  const { state } = await navigator.permissions.query({ name: name as PermissionName });
  return STATUS[state];
}

/** Browsers ask when something is first used, so this uses it for a moment. True: the user has allowed it. */
const uses: Partial<Record<Permission, () => Promise<boolean>>> = {
  camera: () => useDevice({ video: true }),
  microphone: () => useDevice({ audio: true }),
  location: async () => !!(await currentPlace().catch(() => undefined)),
  notifications: async () => (await Notification.requestPermission()) === 'granted',
};

/** Also true on a computer without such a device: the app draws a face there. */
async function useDevice(wanted: MediaStreamConstraints) {
  try {
    const stream = await navigator.mediaDevices.getUserMedia(wanted);
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch (error) {
    return (error as Error).name === 'NotFoundError';
  }
}

export const permissions: Permissions = {
  status,
  async request(...wanted) {
    const answers: PermissionStatus[] = [];
    for (const permission of wanted) {
      if (await uses[permission]?.()) allowed.add(permission);
      answers.push(await status(permission));
    }
    return answers;
  },
  async openSettings() {},
};
