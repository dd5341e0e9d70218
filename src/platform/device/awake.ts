import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/**
 * The screen doesn't go dark by itself as long as there is a room to watch, a call to answer, or a voice that its user
 * records or hears without touching anything: that would end there.
 */
export function keepAwake(reason: 'room' | 'call' | 'recording' | 'voice', lasts: boolean) {
  const change = lasts ? activateKeepAwakeAsync : deactivateKeepAwake;
  change(reason).catch(() => {}); // the app has no window now
}
