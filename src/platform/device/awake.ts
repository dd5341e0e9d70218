import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/**
 * The screen doesn't go dark by itself as long as there is a room to watch, a call to answer, a search for a match, or a
 * voice that its user records or hears: he touches nothing meanwhile, and it would end there.
 */
export function keepAwake(reason: 'room' | 'call' | 'match' | 'recording' | 'voice', lasts: boolean) {
  const change = lasts ? activateKeepAwakeAsync : deactivateKeepAwake;
  change(reason).catch(() => {}); // the app has no window now
}
