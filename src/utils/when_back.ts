import type { Controller } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import { type LocalNotice, LocalNotification } from '#/plugins/local_notification/local_notification';

/**
 * Somebody waits for the user, who may look at something else on his phone: then a notice calls him back, and `goOn` waits
 * for him. The result calls it off.
 */
export function whenBack(
  owner: Controller,
  notice: LocalNotice & { uid: number },
  goOn: () => unknown = () => {},
): () => void {
  if (!Dadavav.instance.isAway) {
    goOn();
    return () => {};
  }
  const { title: matter, uid } = notice;
  LocalNotification.sendNotificationWithMain({ ...notice, matter });
  const takeAway = owner.atClose(() => LocalNotification.cancelNotificationAbout(uid, matter));
  const forget = owner.listen('app_lifecycle_resumed', () => {
    end();
    goOn();
  });
  const end = () => {
    takeAway();
    forget();
  };
  return end;
}
