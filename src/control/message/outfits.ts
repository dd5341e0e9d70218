import { userAction } from '#/api/user_action';
import type { ActivityResource } from '#/model/activity_resource';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { Recent } from '#/utils/recent';
import { within } from '#/utils/within';

const HALF_AN_HOUR = 30 * 60_000;
/** Milliseconds that a message waits at most for its sender's decorations. */
const PATIENCE = 300;
const known = new Recent<number, { since: number; coming: Promise<ActivityResource | undefined> }>(1000);

/** Rooms show what their guests wear, and not every message tells it. */
export async function dress(sender: UserInfo): Promise<void> {
  sender.activityResource ??= await within(PATIENCE, wornBy(sender.id));
}

/** What somebody wears, by the server's word. It is asked once in half an hour. */
function wornBy(uid: number): Promise<ActivityResource | undefined> {
  const last = known.get(uid);
  if (last && Date.now() - last.since < HALF_AN_HOUR) return last.coming;
  const coming = isMe(uid)
    ? userAction.doGetCurrentUserActivityResource('live')
    : userAction.doGetOtherUserActivityResource(uid, 'live');
  known.set(uid, { since: Date.now(), coming });
  return coming;
}
