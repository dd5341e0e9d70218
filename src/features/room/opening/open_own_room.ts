import { nav } from '#/base/navigation';
import { isKeptByMic } from '../pre_check';
import { RoomAgent } from '../room_agent';
import { HOME } from '../room_pages';

/** Leaves the room that the user watches and opens the page for a room of the user's own. Does nothing on a mic. */
export async function openOwnRoom() {
  if (isKeptByMic()) return;
  await RoomAgent.leaveAllRoom();
  void nav.pushAbove(HOME, '/open_room');
}
