import type { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { RoomAgent } from '#/control/room/room_agent';

const SECOND = 1000;

/** Whether the user looks at a page, with nothing above it. In a room, it may prompt him by itself. */
const isCalm = () => nav.current.isPage && (RoomAgent.getLatestJoinRoom()?.attention.isFree ?? true);

/** Calls `come` with what nobody has asked for: at once, or as soon as it covers and interrupts nothing. */
export function whenCalm(owner: Controller, come: () => unknown) {
  if (isCalm()) return void come();
  const stop = owner.every(SECOND, () => {
    if (!isCalm()) return;
    stop();
    void come();
  });
}
