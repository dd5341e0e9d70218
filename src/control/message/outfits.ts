import { userAction } from '#/api/user_action';
import type { ActivityResource } from '#/model/activity_resource';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { Recent } from '#/utils/recent';
import { within } from '#/utils/within';

const HALF_AN_HOUR = 30 * 60_000;
/** In milliseconds: how long a message waits for its sender's decorations. */
const PATIENCE = 300;
const known = new Recent<number, { since: number; coming: Promise<ActivityResource | undefined> }>(1000);

/** Loads the sender's decorations, which rooms show, if the message didn't carry them. */
export async function dress(sender: UserInfo): Promise<void> {
  sender.activityResource ??= await within(PATIENCE, wornBy(sender.id));
}

/** A user's decorations. The server is asked at most every half hour. */
function wornBy(uid: number): Promise<ActivityResource | undefined> {
  const last = known.get(uid);
  if (last && Date.now() - last.since < HALF_AN_HOUR) return last.coming;
  const coming = isMe(uid)
    ? userAction.doGetCurrentUserActivityResource('live')
    : userAction.doGetOtherUserActivityResource(uid, 'live');
  known.set(uid, { since: Date.now(), coming });
  return coming;
}
