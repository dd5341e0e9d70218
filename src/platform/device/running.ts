import { AppRegistry } from 'react-native';
import { android } from './android';

// In the background, timers go on only while a task does. Android ends these.
AppRegistry.registerHeadlessTask('running', () => () => new Promise(() => {}));

type Reason = 'login' | 'room';
const reasons = new Set<Reason>();

/** Keeps the app running while its user looks at something else. The phone's bar tells him so. */
export function keepRunning(reason: Reason, title = '暖柚', text = '正在运行中') {
  reasons.add(reason);
  android.keepRunning(title, text);
}

export function rest(reason: Reason) {
  if (reasons.delete(reason) && !reasons.size) android.rest();
}
