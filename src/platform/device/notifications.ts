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
  /** Seconds until it comes, whatever the app does meanwhile. */
  delay?: number;
}

/** Notices in the phone's bar, made by the app itself. */
export interface Notifications {
  /** Asks a phone's user for leave to show them. */
  ask(): Promise<void>;
  /** One with the same id takes the place of the former. */
  show(id: string, notice: Notice): Promise<void>;
  remove(id: string): Promise<void>;
  /** Those that are still to come, too. */
  removeAll(): Promise<void>;
  /** Hears the link of a notice that is tapped, also of the one that started the app. The result ends it. */
  onOpen(listener: (link: string) => void): () => void;
  /** The number at the app's icon. */
  setBadge(count: number): Promise<void>;
}

// Otherwise none would be seen while the app is in front.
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
