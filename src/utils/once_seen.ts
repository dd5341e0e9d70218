import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';

/**
 * Tells in a toast why the user finds himself on another page: at once, or when he is back, as one that has come and gone
 * meanwhile explains nothing.
 */
export function onceSeen(tell: () => void) {
  if (Dadavav.instance.appLifecycleState !== 'paused') return tell();
  const back = () => {
    emiter.off('app_lifecycle_resumed', back);
    tell();
  };
  emiter.on('app_lifecycle_resumed', back);
}
