import type { PersonInRoom } from '#/model/dating_hall';
import type { RoomInfo } from '#/model/room';
import { byKind, click, keys, visit } from './event';

/** Which of the hall's lists is open, by its place among them. */
export const trackHallShow = byKind({
  0: visit('hall_show'),
  1: visit('hall_show_seven'),
  2: visit('hall_show_preserve'),
});
export const trackRoomPage = visit('room_page', (tab: string) => ({ tab }));
export const trackHallShowSort = visit('hall_show_sort', (sort_type: string) => ({ sort_type }));
export const trackHallChatTab = click('hall_chatroom_myroom');
/** Misleading, but so they are counted: the first leads into the user's own chat room, the second to making one. */
export const trackHallEnterChatRoom = click('hall_chat_room_creatroom');
export const trackHallOpenChatRoom = click('hall_chat_room_myroom');
export const trackMatchClick = click('match_click');
export const trackHallBannerClick = click('banner_click', (name: string) => ({ scene: 'hall', name }));
export const trackFirstClickFilter = click('first_click_filter');

const card = [
  'room_id',
  'room_type',
  'live_id',
  'tab_key',
  'position',
  'owner_uid',
  'show_uid',
  'number',
  'sort_type',
  'token',
] as const;
/** A room's card has come into sight. */
export const trackHallShowRoom = visit('hall_show_room', keys(...card, 'new_action_token'));
/** A room's card has been tapped. */
export const trackHallClickRoom = click('hall_click_room', keys(...card));
export const trackHallChatRoomCard = click(
  'hall_chat_room_card',
  keys('room_id', 'game_type', 'position', 'owner_uid'),
);

// The hall's chat rooms, also on a page of their own.
export const trackHallChatRoomPage = visit('homepagev2_chatroombaoguang');
export const trackHallChatRoomShow = visit(
  'hall_chat_room_roomshow',
  ({ roomId, gameType, creatorId }: RoomInfo, position: number) => ({
    room_id: roomId,
    game_type: gameType,
    owner_uid: creatorId,
    position,
  }),
);
export const trackHallChatRoomEmpty = click('hall_chat_room_emptycreate');
// People in chat rooms whom the user knows.
export const trackHallKnownMore = click('hall_chat_room_follow_more');
export const trackHallKnownShow = visit(
  'hall_chat_room_follow_show',
  ({ roomInfo }: PersonInRoom, new_action_token: string) => ({
    owner_uid: roomInfo ? String(roomInfo.owner) : '',
    new_action_token,
    room_id: roomInfo?.roomId ?? '',
    live_id: roomInfo?.liveId ?? '',
  }),
);
const known = ({ roomInfo, gameType, source }: PersonInRoom) => ({
  room_id: String(roomInfo?.roomId),
  game_type: gameType,
  owner_uid: String(roomInfo?.owner),
  relation_type: source - 1,
});
export const trackHallKnownClick = click('hall_chat_room_follow', known);
export const trackHallKnownClickOfAll = click('hall_chat_room_follow_morerelation', known);
