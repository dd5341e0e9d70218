import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/local_notification');

/** A notification that the app itself shows in the phone's status bar. */
export interface LocalNotice {
  title?: string;
  desc?: string;
  /** A file or an address. */
  icon?: string;
  /** The user it is about. It replaces the last one about him. */
  uid?: string | number;
  /** What a tap opens: "quelvar://…". */
  deeplink?: string;
  /** Seconds until it comes, also while the app rests in the background. */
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
  /** The last one about somebody. */
  cancelNotificationAbout: (uid: number) => ask('cancelNotification', { uid }),
  cancelAllNotification: () => ask('cancelAllNotification'),
};
