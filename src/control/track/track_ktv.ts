import { sources } from '#/api/fetcher';
import { click, me } from './event';

const inKtv = () => ({
  room_type: '0',
  room_id: sources.latestRoom()?.roomId ?? '',
  show_uid: String(me().id ?? ''),
});

/** Songs in chat rooms. */
export const TrackKtv = {
  trackCutSong: click('chat_room_cutsong', inKtv),
  trackApplause: click('chat_room_applause', inKtv),
  /** The list of songs is opened, by any button, and by the one that wants to sing. */
  trackKtvDiange: click('chat_room_ktvdiange', inKtv),
  trackKtvWoYaoDiange: click('chat_room_ktvwoyaodiange', inKtv),
  /** The list of sung songs is shown. */
  trackKtvChongchang: click('chat_room_ktvchongchang', inKtv),
  trackBanzou: click('chat_room_banzou', inKtv),
  trackOriginalSinging: click('chat_room_originalsinging', inKtv),
};
