import type { RoomInfo } from '#/model/room';
import { click, visit } from './event';

export const trackClickOpenRoom = click('hn_click_begin');
/** Sharing comes first. */
export const trackBeginShare = click('begin_share', (channel: 'friends' | 'moments') => ({ channel }));

export const trackPlayRoomOpened = click('play_click_broadcast', ({ roomType, roomId, liveId, creator }: RoomInfo) => ({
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
