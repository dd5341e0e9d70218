import {
  addNotificationResponseReceivedListener,
  cancelAllScheduledNotificationsAsync,
  clearLastNotificationResponse,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getLastNotificationResponse,
  type NotificationResponse,
  requestPermissionsAsync,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
  setBadgeCountAsync,
  setNotificationHandler,
} from 'expo-notifications';

export interface Notice {
  title: string;
  text: string;
  /** What a tap opens. */
  link?: string;
  /** Seconds until it is shown, even if the app has ended. */
  delay?: number;
}

/** Notifications that the app itself shows in the phone's status bar. */
export interface Notifications {
  /** Asks the user for the permission to show them. */
  ask(): Promise<void>;
  /** Replaces a notification with the same id. */
  show(id: string, notice: Notice): Promise<void>;
  remove(id: string): Promise<void>;
  /** Also cancels those that aren't shown yet. */
  removeAll(): Promise<void>;
  /** Called with the link of each tapped notification, also of the one that started the app. The result ends it. */
  onOpen(listener: (link: string) => void): () => void;
  /** The number on the app's icon. */
  setBadge(count: number): Promise<void>;
}

// Otherwise notifications aren't shown while the app is in the foreground.
setNotificationHandler({
  handleNotification: async () => ({
    shouldShowBanner: true,
    shouldShowList: true,
    shouldPlaySound: false,
    shouldSetBadge: false,
  }),
});

const linkOf = (response: NotificationResponse | null) => response?.notification.request.content.data?.link;

export const notifications: Notifications = {
  ask: async () => void (await requestPermissionsAsync()),
  async show(id, { title, text, link, delay }) {
    const trigger = delay ? { type: SchedulableTriggerInputTypes.TIME_INTERVAL as const, seconds: delay } : null;
    await scheduleNotificationAsync({ identifier: id, content: { title, body: text, data: { link } }, trigger });
  },
  remove: dismissNotificationAsync,
  async removeAll() {
    await cancelAllScheduledNotificationsAsync();
    await dismissAllNotificationsAsync();
  },
  onOpen(listener) {
    const open = (response: NotificationResponse | null) => {
      const link = linkOf(response);
      if (typeof link === 'string') listener(link);
    };
    open(getLastNotificationResponse());
    clearLastNotificationResponse();
    const listening = addNotificationResponseReceivedListener(open);
    return () => listening.remove();
  },
  setBadge: async (count) => void (await setBadgeCountAsync(count)),
};
