import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { visit } from './event';

/** What came of a tap on 关注. Whoever shows no portrait of his own may be refused for that. */
export const trackFollow = visit('follow_button_click', (position: string, isDone: boolean, more: Json = {}) => {
  if (isDone) return { position, result: 'success', ...more };
  return Dadavav.instance.currentLogonUser?.hasOwnPortrait === false
    ? { position, result: 'head', ...more }
    : undefined;
});
