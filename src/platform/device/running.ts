import { AppRegistry } from 'react-native';
import { android } from './android';

// In the background timers run only during a task. `PhoneModule` starts and ends it.
AppRegistry.registerHeadlessTask('running', () => () => new Promise(() => {}));

type Reason = 'login' | 'room';
const reasons = new Set<Reason>();

/** Keeps the app running in the background, with a notification in the status bar. */
export function keepRunning(reason: Reason, title = '暖柚', text = '正在运行中') {
  reasons.add(reason);
  android.keepRunning(title, text);
}

/** Ends one reason. Without any, the app may rest in the background. */
export function rest(reason: Reason) {
  if (reasons.delete(reason) && !reasons.size) android.rest();
}
