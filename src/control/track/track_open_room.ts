import type { RoomInfo } from '#/model/room';
import { byKind, click, visit } from './event';

export const trackClickOpenRoom = click('hn_click_begin');
/** Sharing comes first. */
export const trackBeginShare = click('begin_share', (channel: 'friends' | 'moments') => ({ channel }));

export const trackRoomOpened = click('play_click_broadcast', ({ roomType, roomId, liveId, creator }: RoomInfo) => ({
  room_type: roomType ?? '',
  room_id: roomId ?? '',
  live_id: liveId ?? '',
  owner_uid: String(creator?.id ?? ''),
  owner_name: creator?.nick ?? '',
}));

/** Who may not open a room yet is sent to the matchmakers' exam. */
export const trackShowExamBlock = visit('hn_exam_block');

// The rules that every host has to read.
export const trackRegulationShow = visit('matchmaker_regulation_thirdstream_popup');
export const trackRegulationRead = click('matchmaker_regulation_thirdstream_click');
export const trackRegulationClose = click('matchmaker_regulation_thirdstream_close');

// Chat rooms.
export const trackCreateChatRoom = click('hall_chat_room_creatroom_createbutton', (notifiesFans: boolean) => ({
  fans_Inform: notifiesFans ? 1 : 0,
}));
const chatRoom = ({ roomId, gameType, creatorId }: RoomInfo) => ({
  room_id: roomId ?? '',
  room_type: gameType === 'ktv' ? 0 : 1,
  owner_uid: String(creatorId),
});
const made = byKind(
  { empty: click('hall_chatroom_emptycreate', chatRoom) },
  click('hall_chatroom_creatroom', chatRoom),
);
/** `entry`: where the user came from, "empty" for a list without rooms. */
export const trackChatRoomCreated = (room: RoomInfo, entry = '') => made(entry, room);
