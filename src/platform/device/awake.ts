import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/**
 * Keeps the screen on while there is a room to watch, a call to answer, or a voice that is recorded or played: nobody
 * touches the phone meanwhile, and locking it would end them.
 */
export function keepAwake(reason: 'room' | 'call' | 'recording' | 'voice', lasts: boolean) {
  const change = lasts ? activateKeepAwakeAsync : deactivateKeepAwake;
  change(reason).catch(() => {}); // the app has no window now
}
