import type { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { thisLogin } from '#/features/login/this_login';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { hasPassed } from '#/utils/time_util';
import { RoomAgent } from './room_agent';
import { HOME } from './room_pages';

const SECOND = 1000;
/** After a dialog has closed, one that had to wait comes this much later (ms). */
const REST = 10_000;

let closedAt = 0;
nav.observe((change, { isPage }) => {
  if (change === 'pop' && !isPage) closedAt = Date.now();
});

/**
 * Shows a dialog that the user hasn't asked for: at once, or once the user is free, so that two never lie over each other.
 * It is dropped when its owner closes, or by calling the result.
 */
export function prompt(show: () => unknown, owner: Controller = thisLogin()): () => void {
  if (isFree()) {
    show();
    return () => {};
  }
  const stop = owner.every(SECOND, () => {
    if (!isFree() || !hasPassed(REST, closedAt)) return;
    stop();
    show();
  });
  return stop;
}

/** The home page or a room is in sight with nothing over it, and the user waits for no answer. Calls aren't interrupted. */
function isFree(): boolean {
  const room = RoomAgent.getLatestJoinRoom();
  if (room?.kind.isCall || room?.gifts.isOpen || ShowProgressHud.isAwaited) return false;
  return nav.current?.name === (room?.kind.page ?? HOME);
}
