import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';

/** What the user wears in rooms goes with whatever he says there. Where the server doesn't tell, he keeps what he had. */
export async function wearDecorations() {
  const worn = await userAction.doGetCurrentUserActivityResource('live');
  const me = Dadavav.instance.currentLogonUser;
  if (me && worn) me.activityResource = worn;
}
