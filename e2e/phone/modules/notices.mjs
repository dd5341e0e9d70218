import { provideExpo } from '../native.mjs';
import { isAllowed } from '../permissions.mjs';
import { isInFront } from './react_native.mjs';

/** expo-notifications, after its NotificationsHandler, NotificationsEmitter and their like in Swift: the phone's bar. */
const bar = new Map();
/** Notices that came while the app was in front. They show only if the app says so. */
const waiting = new Map();
let tapped = null;

const emitter = provideExpo('ExpoNotificationsEmitter', {
  getLastNotificationResponse: () => tapped,
  clearLastNotificationResponse() {
    tapped = null;
  },
});
const handler = provideExpo('ExpoNotificationsHandlerModule', {
  async handleNotificationAsync(id, { shouldShowBanner, shouldShowList }) {
    if (shouldShowBanner || shouldShowList) bar.set(id, waiting.get(id));
    waiting.delete(id);
  },
});

function come(id, content) {
  if (!isAllowed('notifications')) return;
  const notification = { date: Date.now(), request: { identifier: id, content, trigger: null } };
  if (!isInFront()) return void bar.set(id, notification);
  waiting.set(id, notification);
  handler.emit('onHandleNotification', { id, notification });
}

const scheduled = new Map();
provideExpo('ExpoNotificationScheduler', {
  async scheduleNotificationAsync(id, { body, ...content }, trigger) {
    const seconds = trigger?.seconds ?? (trigger?.timestamp ? (trigger.timestamp - Date.now()) / 1000 : 0);
    clearTimeout(scheduled.get(id));
    scheduled.set(id, setTimeout(come, seconds * 1000, id, { body, ...content }));
    return id;
  },
  cancelScheduledNotificationAsync: async (id) => clearTimeout(scheduled.get(id)),
});
provideExpo('ExpoNotificationPresenter', {
  dismissNotificationAsync: async (id) => void bar.delete(id),
  dismissAllNotificationsAsync: async () => bar.clear(),
});

const textsOf = ({ request: { content } }) => [content.title, content.body];

/** What the bar says of the app's notices. */
export const notices = () => [...bar.values()].map((notice) => textsOf(notice).join(' '));

/** Removes a notice that was tapped. The result tells the app of the tap, once it is in front. */
export function takeNotice(what) {
  const [id, notification] = [...bar].find(([, notice]) => textsOf(notice).includes(what)) ?? [];
  if (!id) throw new Error(`No notice says ${what}`);
  bar.delete(id);
  return () => {
    tapped = { actionIdentifier: 'expo.modules.notifications.actions.DEFAULT', notification };
    emitter.emit('onDidReceiveNotificationResponse', tapped);
  };
}
