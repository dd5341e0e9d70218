import type { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { thisLogin } from '#/features/login/this_login';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { RoomAgent } from './room_agent';
import { HOME } from './room_pages';

const SECOND = 1000;

/** Whether the user sees the home page or a room with nothing over it, and waits for no answer. Calls aren't interrupted. */
function isFree(): boolean {
  const room = RoomAgent.getLatestJoinRoom();
  if (room?.kind.isCall || room?.gifts.isOpen || ShowProgressHud.isAwaited) return false;
  return nav.current?.name === (room?.kind.page ?? HOME);
}

/**
 * Shows a dialog that the user hasn't asked for: at once, or as soon as he is free, so that two never lie over each other.
 * It is dropped when its owner closes, or by calling the result.
 */
export function prompt(show: () => unknown, owner: Controller = thisLogin()): () => void {
  if (isFree()) {
    show();
    return () => {};
  }
  const stop = owner.every(SECOND, () => {
    if (!isFree()) return;
    stop();
    show();
  });
  return stop;
}
