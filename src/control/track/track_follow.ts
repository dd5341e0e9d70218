import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { visit } from './event';

/** The result of a tap on 关注. A refusal is reported only for users without a portrait, as its probable reason. */
export const trackFollow = visit('follow_button_click', (position: string, isDone: boolean, more: Json = {}) => {
  if (isDone) return { position, result: 'success', ...more };
  return Dadavav.instance.currentLogonUser?.hasOwnPortrait === false
    ? { position, result: 'head', ...more }
    : undefined;
});
