import { userAction } from '#/api/user_action';
import { learn } from '#/base/learn';
import { Dadavav } from '#/model/dadavav';
import { within } from '#/utils/within';

/** In milliseconds: rooms open, and their people speak, without them, too. */
const PATIENCE = 2000;

/** What the user wears in rooms goes with whatever he says there. Where the server doesn't tell, he keeps what he had. */
export async function wearDecorations() {
  const app = Dadavav.instance;
  const learning = learn(app, userAction.doGetCurrentUserActivityResource('live'), (worn) => {
    if (worn && app.currentLogonUser) app.currentLogonUser.activityResource = worn;
  });
  await within(PATIENCE, learning);
}
