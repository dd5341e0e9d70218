import { useSyncExternalStore } from 'react';
import { emiter } from '#/base/events';

const MINUTE = 60_000;

/**
 * Within a text: a time in relative words, such as 刚刚. Updated each minute and when the app comes back.
 *
 *   <Txt size={12}>
 *     <When tell={() => getSendTime(time)} />
 *   </Txt>
 */
export function When({ tell }: { tell: () => string }) {
  useSyncExternalStore(subscribe, minute, minute);
  return tell();
}

const minute = () => Math.floor(Date.now() / MINUTE);

function subscribe(redraw: () => void) {
  const timer = setInterval(redraw, MINUTE);
  emiter.on('app_lifecycle_resumed', redraw);
  return () => {
    clearInterval(timer);
    emiter.off('app_lifecycle_resumed', redraw);
  };
}
