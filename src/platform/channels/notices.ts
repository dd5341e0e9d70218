import { Logger } from '#/base/logger';
import { provideEvents, provideMethods } from '#/platform/channel';
import { notifications } from '#/platform/device/notifications';
import { hostPlatform } from '#/platform/host';
import { standIns } from '#/platform/vendor/vendors';

/** The link of the notification that started the app, until the app asks for it. */
let first: string | undefined;
const listeners = new Set<(link: unknown) => void>();

provideMethods('com.tesmar.morva/tesmar_push', (callBack) => {
  const opened = (link: string) => {
    if (hostPlatform() === 'ios') void callBack('onOpenNotification', { appData: JSON.stringify({ data: link }) });
    else if (listeners.size) for (const listener of [...listeners]) listener(link);
    else first = link;
  };
  let listening = false;
  const listen = () => {
    if (!listening) notifications.onOpen(opened);
    listening = true;
  };
  if (hostPlatform() === 'android') listen(); // on iPhones, `setupPush` begins it

  const bound = () => (standIns ? 0 : 1); // there is no push service yet: 1 is a failure
  return {
    setupPush() {
      listen();
      notifications.ask().catch((error) => Logger.warning(`asking for notices failed with ${error}`));
    },
    bindUserId: bound,
    unBindUserId: bound,
  };
});

provideMethods('com.tesmar.morva/push', () => ({
  getPushLinkData() {
    const link = first;
    first = undefined;
    return link;
  },
}));

provideEvents('com.tesmar.morva/push_event', (send) => {
  listeners.add(send);
  return () => void listeners.delete(send);
});

interface Notice {
  title?: string;
  desc?: string;
  uid?: string | number;
  deeplink?: string;
  delay?: number;
}

const idOf = ({ uid = '' }: Notice) => `user ${uid}`;
const show = (id: string, { title = '', desc = '', deeplink, delay }: Notice) =>
  notifications.show(id, { title, text: desc, link: deeplink, delay });

provideMethods('com.tesmar.morva/local_notification', () => ({
  sendNotificationWithMain: (notice: Notice) => show(idOf(notice), notice),
  sendNotificationWithLauncher: (notice: Notice) => show('launcher', notice),
  cancelNotification: (notice?: Notice) => notifications.remove(notice ? idOf(notice) : 'launcher'),
  cancelAllNotification: () => notifications.removeAll(),
}));

provideMethods('com.tesmar.morva/badge', () => ({
  async updateBadgeCount({ count }: { count: number }) {
    await notifications.setBadge(count);
    return true;
  },
}));
