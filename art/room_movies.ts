import { linear, radial } from './drawing';
import { icon, star, thing } from './picture';
import type { Actor, MovieSource } from './svga';

/** Up and down once in a turn, 0 to 1. */
const pulse = (t: number) => (1 - Math.cos(t * 2 * Math.PI)) / 2;

/** Waves of light that run over a window from its middle. */
function waves(size: number, colour: string, count: number): MovieSource {
  const body = `<defs>${radial('wave', [`${colour}/0`, `${colour}/0`, `${colour}/.55`, `${colour}/0`])}</defs><circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="url(#wave)"/>`;
  return {
    width: size,
    height: size,
    seconds: 2.6,
    actors: Array.from(
      { length: count },
      (_, i): Actor => ({
        body,
        width: size,
        height: size,
        at: (t) => {
          const age = (t + i / count) % 1;
          return { x: size / 2, y: size / 2, scale: 0.25 + 0.95 * age, alpha: Math.sin(Math.PI * age) };
        },
      }),
    ),
  };
}

/** A call is ringing: chevrons that light up one after the other. */
const calling = (count: number): MovieSource => ({
  width: 6 + count * 5.5,
  height: 17,
  seconds: 1,
  actors: Array.from(
    { length: count },
    (_, i): Actor => ({
      body: '<path d="M1.5 1.5L5 5.5 1.5 9.5" fill="none" stroke="#fff" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>',
      width: 7,
      height: 11,
      at: (t) => ({ x: 5.5 + i * 5.5, y: 8.5, alpha: 0.25 + 0.75 * pulse(t - i / (count + 1)) }),
    }),
  ),
});

/** A megaphone that speaks up now and then. */
const notice: MovieSource = {
  width: 24,
  height: 24,
  seconds: 2,
  actors: [
    {
      body: icon('megaphone-fill', 20, '#ffd166'),
      width: 20,
      height: 20,
      at: (t) => ({ x: 12, y: 12, turn: t < 0.4 ? 14 * Math.sin(t * 10 * Math.PI) * (1 - t / 0.4) : 0 }),
    },
  ],
};

/** A rocket that climbs, again and again. */
const pushing: MovieSource = {
  width: 14,
  height: 14,
  seconds: 1,
  actors: [
    {
      body: icon('rocket-launch-fill', 13, '#ffe08a'),
      width: 13,
      height: 13,
      at: (t) => ({ x: 7 + 1.5 * pulse(t) - 0.7, y: 7 - 1.5 * pulse(t) + 0.7, scale: 0.92 + 0.08 * pulse(2 * t) }),
    },
  ],
};

const NOTES = ['#ffe08a', '#ff9fc0', '#ffffff'];

/** Notes that rise from somebody who sings. `lanes`: where, from the left. */
function singing(width: number, height: number, lanes: readonly number[], sway: number): MovieSource {
  const notes = NOTES.flatMap((colour) => lanes.map((lane) => ({ colour, lane })));
  return {
    width,
    height,
    seconds: 2.4,
    actors: notes.map(({ colour, lane }, i) => ({
      body: icon(colour === NOTES[1] ? 'music-notes-fill' : 'music-note-fill', 13, colour),
      width: 13,
      height: 13,
      at: (t) => {
        const age = (t + i / notes.length) % 1;
        return {
          x: lane + sway * Math.sin(age * 5 + i * 2),
          y: height - 6 - (height - 12) * age,
          turn: 14 * Math.sin(age * 8),
          scale: 0.6 + 0.4 * age,
          alpha: Math.sin(Math.PI * age),
        };
      },
    })),
  };
}

/** The button that leads people from the mic to a room of their own: light passes over it. */
const date: MovieSource = {
  width: 44,
  height: 22,
  seconds: 2.4,
  actors: [
    {
      body: `<defs>${linear('date', ['#ff5f91', '#a56bff'], [1, 0.4])}</defs><rect width="44" height="22" rx="11" fill="url(#date)"/>`,
      width: 44,
      height: 22,
      at: () => ({ x: 22, y: 11 }),
    },
    {
      body: `<defs>${linear('gleam', ['#ffffff/0', '#ffffff/.55', '#ffffff/0'], [1, 0])}</defs><path d="M7 0H16L9 22H0Z" fill="url(#gleam)"/>`,
      width: 16,
      height: 22,
      at: (t) => ({ x: 12 + 40 * t, y: 11, alpha: t < 0.5 ? Math.sin(t * 2 * Math.PI) : 0 }),
    },
  ],
};

/** What a guest earns by staying: a red envelope that stirs, with glints around it. */
const reward: MovieSource = {
  width: 36,
  height: 36,
  seconds: 2.4,
  actors: [
    {
      body: thing('red-envelope', 30),
      width: 30,
      height: 30,
      at: (t) => {
        const stir = t < 0.4 ? Math.sin(Math.PI * (t / 0.4)) : 0;
        return { x: 18, y: 18 - 2 * stir, turn: 11 * stir * Math.sin(t * 20 * Math.PI), scale: 1 + 0.06 * stir };
      },
    },
    ...[
      [6, 9],
      [31, 13],
      [27, 31],
    ].map(
      ([x = 0, y = 0], i): Actor => ({
        body: star(5, 5, 5, '#fff0b0'),
        width: 10,
        height: 10,
        at: (t) => {
          const light = Math.max(0, Math.sin(2 * Math.PI * (t - i / 3)));
          return { x, y, scale: 0.4 + 0.6 * light, turn: 60 * t, alpha: light };
        },
      }),
    ),
  ],
};

/** What moves in the windows of a live room. */
export const roomMovies: Record<string, MovieSource> = {
  publisher_off_live_status: waves(176, '#ffffff', 3),
  auto_invite_user_background: waves(195, '#8fb8ff', 2),
  auto_invite_user_join_room_indicator: calling(2),
  auto_invite_user_join_room_indicator_quick: calling(3),
  live_rule_tips: notice,
  hot_pushing: pushing,
  chat_music: singing(36, 36, [20], 7),
  seven_room_talk: singing(119, 108, [12, 107], 4), // beside the face
  company_room_convert_btn_icon: date,
  conversation_to_private_icon: reward,
};
