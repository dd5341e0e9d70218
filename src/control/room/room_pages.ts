import { nav } from '#/base/navigation';
import type { Json } from '#/model/record';
import type { RoomInfo } from '#/model/room';
import type { RoomUser } from '#/model/room_user';

/** By kind of room. */
const PAGES = new Map([
  ['LIVE', '/live_room'],
  ['PRIVATE', '/private_room'],
  ['PRIVATEVOICE', '/private_room'],
  ['SEVENROOM', '/seven_kingdom_room'],
  ['SEVENFRIEND', '/seven_kingdom_room'],
  ['VOICE', '/voice_room'],
  ['ANGEL', '/angel_room'],
  ['ROOMPLAY', '/play_room'],
  ['ROOMCHAT', '/chat_room'],
  ['ROOM_COMPANY', '/company_room'],
]);
const NAMES = [...PAGES.values()];
const HOME = '/index';

/** What every room's page is told. The rest depends on the kind and on the way. */
interface RoomArgs extends Json {
  room_info: RoomInfo;
  room_user: RoomUser;
}

export const hasPage = ({ roomType = '' }: RoomInfo) => nav.has(PAGES.get(roomType) ?? '');

const isRoomPageOpen = () => nav.stack.some(({ name = '' }) => NAMES.includes(name));

/** Once the other rooms are left: their pages go, with all that lies above the home page. */
export function openRoomPage(args: RoomArgs) {
  const page = PAGES.get(args.room_info.roomType ?? '') ?? '';
  void (isRoomPageOpen() ? nav.pushAbove(HOME, page, args) : nav.push(page, args));
}

/** Where no other room can be entered after all. */
export function closeRoomPages() {
  if (isRoomPageOpen()) nav.popUntil(HOME);
}

/** To the room where the user is. */
export const backToRoomPage = () => nav.popUntil([...NAMES, HOME]);
