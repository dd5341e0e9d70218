import type { Controller } from '#/base/controller';
import { markPrompt, nav } from '#/base/navigation';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { RoomAgent } from './room_agent';
import { HOME } from './room_pages';

const SECOND = 1000;
/** So long the home page is left alone after a prompt: the next must not slip under a tap. */
const PEACE = 3 * SECOND;
let restEnds = 0;

/** Whether the user looks at the home page, with nothing above it. */
const isAtHome = () =>
  !RoomAgent.getLatestJoinRoom() &&
  nav.current.name === HOME &&
  performance.now() >= restEnds &&
  !ShowProgressHud.isAwaited &&
  Dadavav.instance.appLifecycleState === 'resumed';

/** The same, or whether he looks at a room that may prompt him by itself. */
const isCalm = () => RoomAgent.getLatestJoinRoom()?.attention.isFree ?? isAtHome();

/** Calls `come` with what nobody has asked for: at once, or as soon as it covers and interrupts nothing. */
export function whenCalm(owner: Controller, come: () => unknown, isDue = isCalm) {
  if (isDue()) return void bring(come);
  const stop = owner.every(SECOND, () => {
    if (!isDue()) return;
    stop();
    bring(come);
  });
}

/**
 * Opens what comes by itself: it takes nobody from what he waits for, nor a tap that was meant for what lies below, and
 * once it has closed he is left in peace for a while. What `come` opens only after a wait needs a `bring` of its own.
 */
export function bring<T>(come: () => T): T {
  const below = nav.current;
  const coming = come();
  const shown = nav.current;
  if (shown === below) return coming;
  markPrompt(shown);
  void shown.result.then(() => {
    restEnds = performance.now() + PEACE;
    RoomAgent.getLatestJoinRoom()?.attention.prompted();
  });
  return coming;
}

/** The same for what belongs to no page, but to the user, as what messages bring. */
export const promptWhenCalm = (come: () => unknown) => whenCalm(thisLogin(), come);

/** For what isn't worth covering the people in a room: whoever is in one sees it after that. */
export const promptAtHome = (come: () => unknown) => whenCalm(thisLogin(), come, isAtHome);
