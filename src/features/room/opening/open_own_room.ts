import { nav } from '#/base/navigation';
import { isKeptByMic } from '../pre_check';
import { RoomAgent } from '../room_agent';
import { HOME } from '../room_pages';

/** Takes the user out of the room where he listens, to where he opens one of his own. From a mic he isn't led away. */
export async function openOwnRoom() {
  if (isKeptByMic()) return;
  await RoomAgent.leaveAllRoom();
  void nav.pushAbove(HOME, '/open_room');
}
