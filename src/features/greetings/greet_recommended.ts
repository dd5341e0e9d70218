import type { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { needWashWhiteWithNotJump } from '#/control/risk_control_manager';
import { thisLogin } from '#/features/login/this_login';
import { within } from '#/utils/within';

/** Milliseconds from one greeting to the next. */
const PACE = 400;
/** Milliseconds to wait for the first greeting: its answer may tell a risk level that stops the others. */
const PATIENCE = 3000;

let latest: Promise<ApiResponse | undefined> | undefined;

/** Whether the latest round of greetings has succeeded. */
export const areRecommendedGreeted = async () => (await latest)?.errorCode === 0;

/**
 * Greets the people who were recommended to a new user, one after the other, and likes them all. It goes on when the page
 * closes, until the logout. Undefined if the user's risk level stops it.
 */
export function greetRecommended(uids: readonly number[], { isNewUser = false } = {}) {
  latest = greetAll(uids, isNewUser);
  return latest;
}

async function greetAll(uids: readonly number[], isNewUser: boolean): Promise<ApiResponse | undefined> {
  const login = thisLogin();
  const words = RandomCustomMessage.randomMessageContent;
  const greet = (uid: number) => RandomCustomMessage.sendRandomMessage(uid, words(), { isNewUser });
  const [first = 0, ...others] = uids;
  await within(PATIENCE, greet(first));
  if (login.closed || needWashWhiteWithNotJump()) return;
  for (const [i, uid] of others.entries())
    login.after((i + 1) * PACE, () => {
      if (!needWashWhiteWithNotJump()) void greet(uid);
    });
  return friendAction.doBatchLike(uids);
}
