import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/** The screen doesn't go dark by itself as long as there is a room to watch, or a call to answer. */
export function keepAwake(reason: 'room' | 'call', lasts: boolean) {
  const change = lasts ? activateKeepAwakeAsync : deactivateKeepAwake;
  change(reason).catch(() => {}); // the app has no window now
}
