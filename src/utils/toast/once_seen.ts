import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from './toast_util';

let forget = () => {};

/**
 * A toast that explains why the user is on another page by now, or off the mic. Where the app is away it waits for him: it
 * would have come and gone before he looks. Of several the latest counts.
 */
export function showToastOnceSeen(...toast: Parameters<typeof showToastWidget>) {
  forget();
  if (Dadavav.instance.appLifecycleState !== 'paused') return showToastWidget(...toast);
  const back = () => {
    forget();
    showToastWidget(...toast);
  };
  emiter.on('app_lifecycle_resumed', back);
  forget = () => emiter.off('app_lifecycle_resumed', back);
}
