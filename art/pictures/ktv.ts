import { centred, PALE, type Pictures } from '../picture';

const small = (name: string, colour = '#fff') => centred(name, 16, 16, colour);

/** The stage of rooms in which people sing. */
export const ktv: Pictures = {
  ktv_change_song_icon: small('skip-forward-fill'),
  ktv_song_set_voice: small('faders-fill'),
  ktv_song_applause: small('hands-clapping-fill'),
  ktv_sing_song_icon: small('microphone-stage-fill', '#ff8fb0'),
  change_song: centred('skip-forward-fill', 14, 14, '#ff3f74'),
  song_search_icon: centred('magnifying-glass-bold', 20, 16, PALE),
  song_search_close: centred('x-circle-fill', 20, 17, '#c9c3d2'),
  search_history_icon: centred('clock-counter-clockwise-bold', 20, 17, PALE),
  search_history_close: centred('x-bold', 20, 13, PALE),
};
