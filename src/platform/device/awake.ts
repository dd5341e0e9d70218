import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/** Keeps the screen on: a locked phone would end what goes on. */
export function keepAwake(reason: 'room' | 'call' | 'recording' | 'voice', lasts: boolean) {
  const change = lasts ? activateKeepAwakeAsync : deactivateKeepAwake;
  change(reason).catch(() => {}); // fails while the app has no window
}
