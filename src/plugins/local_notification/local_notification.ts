import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/local_notification');

/** A notification that the app itself shows in the phone's status bar. */
interface LocalNotice {
  title?: string;
  desc?: string;
  /** A file or an address. */
  icon?: string;
  /** The user that it is about. It replaces the last notification about the same user. */
  uid?: string | number;
  /** What a tap opens: "quelvar://…". */
  deeplink?: string;
  /** Seconds until it is shown, also while the app is in the background. */
  delay?: number;
}

const ask = (method: string, notice?: LocalNotice) =>
  void channel.invoke(method, notice).catch((error) => Logger.error(`${method} failed with ${error}`));
const askAndroid: typeof ask = (...request) => void (hostPlatform() === 'android' && ask(...request));

export const LocalNotification = {
  sendNotificationWithMain: (notice: LocalNotice) => ask('sendNotificationWithMain', notice),
  /** Invites the user back into the app. `cancelNotification` removes it. */
  sendNotificationWithLauncher: (notice: LocalNotice) => askAndroid('sendNotificationWithLauncher', notice),
  cancelNotification: () => askAndroid('cancelNotification'),
  /** Cancels the last notification about a user. */
  cancelNotificationAbout: (uid: number) => ask('cancelNotification', { uid }),
  cancelAllNotification: () => ask('cancelAllNotification'),
};
