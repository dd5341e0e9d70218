import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/local_notification');

/** A notice that the app itself puts into the phone's bar. */
export interface LocalNotice {
  title?: string;
  desc?: string;
  /** A file or an address. */
  icon?: string;
  /** Whom it is about. It takes the place of the last one about him and the same matter. */
  uid?: string | number;
  /** Nothing for his calls. */
  matter?: string;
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
  /** One that calls back into the app; `cancelNotification` takes it away. */
  sendNotificationWithLauncher: (notice: LocalNotice) => askAndroid('sendNotificationWithLauncher', notice),
  cancelNotification: () => askAndroid('cancelNotification'),
  /** The last one about somebody. */
  cancelNotificationAbout: (uid: number, matter?: string) => ask('cancelNotification', { uid, matter }),
  cancelAllNotification: () => ask('cancelAllNotification'),
};
