import { userAction } from '#/api/user_action';
import type { ActivityResource } from '#/model/activity_resource';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { Recent } from '#/utils/recent';
import { within } from '#/utils/within';

const HALF_AN_HOUR = 30 * 60_000;
/** In milliseconds: the longest that a message waits for its sender's decorations. */
const PATIENCE = 300;
/** By user id. */
const asked = new Recent<number, { since: number; answer: Promise<ActivityResource | undefined> }>(1000);

/** Loads the decorations that rooms show with a sender, if the message didn't carry them. */
export async function loadDecorations(sender: UserInfo): Promise<void> {
  sender.activityResource ??= await within(PATIENCE, decorationsOf(sender.id));
}

/** Asks the server at most once in half an hour. */
function decorationsOf(uid: number): Promise<ActivityResource | undefined> {
  const last = asked.get(uid);
  if (last && Date.now() - last.since < HALF_AN_HOUR) return last.answer;
  const answer = isMe(uid)
    ? userAction.doGetCurrentUserActivityResource('live')
    : userAction.doGetOtherUserActivityResource(uid, 'live');
  asked.set(uid, { since: Date.now(), answer });
  return answer;
}
