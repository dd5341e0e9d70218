import type { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { thisLogin } from '#/features/login/this_login';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { hasPassed } from '#/utils/time_util';
import { RoomAgent } from './room_agent';
import { HOME } from './room_pages';

const SECOND = 1000;
/** A dialog that had to wait comes this much later than the end of what the user was busy with (ms). */
const REST = 10_000;

let busyAt = 0;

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
    if (isBusy()) busyAt = Date.now();
    if (!isFree() || !hasPassed(REST, busyAt)) return;
    stop();
    show();
  });
  return stop;
}

/** The home page or a room is in sight, the user isn't busy there, and waits for no answer. */
function isFree(): boolean {
  const page = RoomAgent.getLatestJoinRoom()?.kind.page ?? HOME;
  return nav.current?.name === page && !isBusy() && !ShowProgressHud.isAwaited;
}

/** A dialog is open, or the user is in a call, chooses a gift, writes to the room, or is invited to its mic. */
function isBusy(): boolean {
  if (!nav.current?.isPage) return true;
  const room = RoomAgent.getLatestJoinRoom();
  if (!room) return false;
  const { kind, gifts, sendMessageController: typing, invitations } = room;
  return kind.isCall || gifts.isOpen || typing.handleIsShowSendMsgWrap() || invitations.isInviteJoinLiveDialogShowing;
}
