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

async function status(permission: Permission): Promise<PermissionStatus> {
  const name = NAMES[permission];
  if (!name) return 'granted';
  const { state } = await navigator.permissions.query({ name: name as PermissionName });
  return STATUS[state];
}

/** Browsers ask when something is first used, so this uses it for a moment. */
const uses: Partial<Record<Permission, () => Promise<unknown>>> = {
  camera: () => useDevice({ video: true }),
  microphone: () => useDevice({ audio: true }),
  location: () => new Promise((done) => navigator.geolocation.getCurrentPosition(done, done)),
  notifications: () => Notification.requestPermission(),
};

async function useDevice(wanted: MediaStreamConstraints) {
  const stream = await navigator.mediaDevices.getUserMedia(wanted).catch(() => undefined);
  for (const track of stream?.getTracks() ?? []) track.stop();
}

export const permissions: Permissions = {
  status,
  async request(...wanted) {
    const answers: PermissionStatus[] = [];
    for (const permission of wanted) {
      await uses[permission]?.();
      answers.push(await status(permission));
    }
    return answers;
  },
  async openSettings() {},
};
