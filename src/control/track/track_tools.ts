import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { click, me } from './event';

const looker = ({ roomType, liveId }: RoomInfo) => ({
  user_id: me().id,
  room_type: roomType,
  live_id: liveId,
  user_gender: me().gender === Gender.female ? 0 : 1,
  user_role: me().role,
});

// The room's own box. Its tools go by numbers; -1 is one that has none.
export const trackToolBoxClick = click('room_more', looker);
export const trackToolItemDisplay = click(
  'room_more_exposure',
  (room: RoomInfo, more_tool: readonly number[], more_game: readonly number[]) => ({
    ...looker(room),
    more_tool,
    more_game,
  }),
);
export const trackToolItemClickWithId = click(
  'room_more_click',
  (room: RoomInfo, list: 'more_tool' | 'more_game', id: number) => ({ ...looker(room), [list]: id }),
);

/** The host's box. */
export const trackHostToolsClick = click(
  'toolbox_click',
  ({ roomType = '', roomId = '', token = '', gameType = '' }: RoomInfo) => ({
    room_type: roomType,
    room_id: roomId,
    token,
    game_type: gameType,
  }),
);

// What the tools do.
/** The notice, and the cards that push a room. */
export const trackNoticeClick = click('toolbox_notice_click');
export const trackWishToolClick = click('wish_tool_click');
/** The server knows two of the keys with their spaces. */
export const trackHostTasksClick = click('hnjl_room_close_no', ({ roomId, roomType, liveId }: RoomInfo) => ({
  'room_id ': roomId,
  room_type: roomType,
  'live_id ': liveId,
}));
const scene = ({ roomType, liveId }: RoomInfo) => ({ room_type: String(roomType), live_id: String(liveId) });
export const trackSwitchBirthday = click('switch_birthday', scene);
export const trackSwitchCommon = click('switch_common', (room: RoomInfo, seconds: number) => ({
  ...scene(room),
  duration_s: String(seconds),
}));

/** The server knows the first key with its space. */
export const trackTaskCentre = click('task_show', (from: 'fangjian' | 'dating') => ({
  'enter ': 'first',
  from: `missioncenter_${from}rukou`,
}));
export const trackRewardTaskClick = click('click_hnreward_task', (name: string) => ({ name }));
