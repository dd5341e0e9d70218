import { streamEngine } from '#/platform/stream/engine';

/** Sounds with the same id take each other's place. */
const sound = (name: string, id: number, loops?: number) => () =>
  streamEngine.effects.play(`assets/audios/${name}.mp3`, id, loops);

const CALL = 11;
const applaud = sound('applaud', 7);
let isApplauding = false;

/** The app's short sounds. */
export const AudioUtil = {
  playMoonCallAuctionLightSFX: sound('moon_room_call', CALL, 65_535),
  stopMoonCallAuctionLightSFX: () => streamEngine.effects.stop(CALL),
  playLiveRoomSongSwitchTurnOn: sound('live_request_music_switch_sound', 9),
  playLiveRoomSongWait: sound('live_request_music_wait_song_tip', 9),
  playLiveRoomSayLoveDone: sound('live_room_say_love_done_voice', 8),
  playAuctionLightSFX: sound('auction_light', 6),
  playConvertToPrivateRewardSFX: sound('private_reward', 5),
  playAuctionHammerSFX: sound('auction_hammer', 4),
  playAuctionCountDownSFX: sound('auction_countdown', 3),
  playCheckKeepAliveSFX: sound('sfx_1', 2, 5),
  playJoinLiveRequestSFX: sound('sfx_1', 2),

  /** Where many clap at once, it doesn't begin anew with each. */
  playApplaud() {
    if (!isApplauding) applaud();
    isApplauding = true;
  },
};

streamEngine.on('effectEnd', () => {
  isApplauding = false;
});
