import { userAction } from '#/api/user_action';
import { learn } from '#/base/learn';
import { Dadavav } from '#/model/dadavav';
import { within } from '#/utils/within';

/** In milliseconds: rooms open, and their people speak, without them, too. */
const PATIENCE = 2000;

/** Loads the decorations that the user wears in rooms, as messages there tell them. Without an answer the old stay. */
export async function wearDecorations() {
  const app = Dadavav.instance;
  const learning = learn(app, userAction.doGetCurrentUserActivityResource('live'), (worn) => {
    if (worn && app.currentLogonUser) app.currentLogonUser.activityResource = worn;
  });
  await within(PATIENCE, learning);
}
