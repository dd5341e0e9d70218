import type { RoomInfo } from '#/model/room';
import { click, visit } from './event';

// What matchmakers earn. Some of the statistics' keys end in a blank.

const placeOf = ({ roomId = '', roomType = '', liveId = '' }: RoomInfo) => ({
  'room_id ': roomId,
  room_type: roomType,
  'live_id ': liveId,
});

// In the room: a finished task, and the love fund that can still be earned.
export const trackTaskDone = click('hnjl_room_finish', placeOf);
export const trackTaskDoneClick = click('hnjl_room_finish_click', placeOf);
export const trackLoveFund = click('hnjl_lovefund', placeOf);
export const trackLoveFundClick = click('hnjl_lovefund_click', placeOf);

// A matchmaker leaves while rewards wait.
const undone = (total: number) => ({ hnjl_undone_coin: String(total) });
export const trackRoomClose = click('hnjl_room_close', (total: number, room: RoomInfo) => ({
  ...undone(total),
  ...placeOf(room),
}));
export const trackRoomCloseNo = click('hnjl_room_close_no', placeOf);
export const trackRoomCloseYes = click('hnjl_room_close_yes', placeOf);
export const trackAppClose = click('hnjl_app_close', undone);
export const trackAppCloseNo = click('hnjl_app_close_no');
export const trackAppCloseYes = click('hnjl_app_close_yes');

// The matchmaker's paid tasks on the home page.
export const trackHallWindows = visit('hnjl_hall_windows');
export const trackHallWindowsClick = visit('hnjl_hall_windows_click');
export const trackHallClaim = visit('hnjl_hall_randomlibao_click');
export const trackHallDiamond = click('hnjl_hall_randomlibao_diamond', (diamonds: number) => ({
  randomlibao_diamond: String(diamonds),
}));
export const trackHallCoin = click('hnjl_hall_randomlibao_coin', (coins: number) => ({
  randomlibao_coin: String(coins),
}));
export const trackRewardTab = click('hnjl_tab', (total: number) => ({ 'hnjl_sum_coin ': String(total) }));

// The rain of red envelopes. `location`: in no room, in the user's own room, or on the mic of another.
const at = (location: 'idle' | 'live' | 'up') => ({ location });
export const trackRain = visit('open_redpop', at);
export const trackRainRefuse = click('click_redpop_nopass', at);
export const trackRainPass = click('click_redpop_pass', at);
export const trackRainDetail = click('click_redpop_detail', at);
export const trackRainResult = click('open_redresult');
export const trackRainResultClose = click('click_redresult_close');
