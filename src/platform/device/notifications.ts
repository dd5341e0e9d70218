import {
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getLastNotificationResponse,
  type NotificationResponse,
  scheduleNotificationAsync,
  setBadgeCountAsync,
} from 'expo-notifications';

export interface Notice {
  title: string;
  text: string;
  /** What a tap opens. */
  link?: string;
}

/** Notices in the phone's bar, made by the app itself. */
export interface Notifications {
  /** One with the same id takes the place of the former. */
  show(id: string, notice: Notice): Promise<void>;
  remove(id: string): Promise<void>;
  removeAll(): Promise<void>;
  /** Hears the link of a notice that is tapped, also of the one that started the app. The result ends it. */
  onOpen(listener: (link: string) => void): () => void;
  /** The number at the app's icon. */
  setBadge(count: number): Promise<void>;
}

const linkOf = (response: NotificationResponse | null) => response?.notification.request.content.data?.link;

export const notifications: Notifications = {
  async show(id, { title, text, link }) {
    await scheduleNotificationAsync({ identifier: id, content: { title, body: text, data: { link } }, trigger: null });
  },
  remove: dismissNotificationAsync,
  removeAll: dismissAllNotificationsAsync,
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
