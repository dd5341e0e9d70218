import { linear, radial, seeded, times } from './drawing';
import { part } from './effects/stage';
import { icon, PINK, ROSE, sign, star, text, VIOLET } from './picture';
import type { Actor, MovieSource } from './svga';

const easeOut = (t: number) => 1 - (1 - t) ** 3;

/** The sign of the next singer, over which a light runs. */
const next: MovieSource = {
  width: 60,
  height: 17,
  seconds: 1.6,
  actors: [
    {
      body: sign(60, 17, '#9db4ff', VIOLET, '即将演唱', 'music-note-fill').body,
      width: 60,
      height: 17,
      at: () => ({ x: 30, y: 8.5 }),
    },
    {
      body: `<defs>${linear('light', ['#ffffff/0', '#ffffff/.6', '#ffffff/0'], [1, 0])}</defs><rect width="14" height="13" fill="url(#light)"/>`,
      width: 14,
      height: 13,
      at: (t) => ({ x: 12 + 36 * part(t, 0.1, 0.6), y: 8.5, alpha: Math.sin(Math.PI * part(t, 0.1, 0.6)) }),
    },
  ],
};

const [WIDTH, HEIGHT] = [375, 667];
const MIDDLE = { x: WIDTH / 2, y: 300 };
const random = seeded('songs begin');

/** Notes burst from behind the words that say it. */
const opening: MovieSource = {
  width: WIDTH,
  height: HEIGHT,
  fps: 30,
  seconds: 2.4,
  actors: [
    {
      body: `<defs>${radial('glow', ['#ff7ab0/.75', '#a55cf0/.3', '#a55cf0/0'])}</defs><circle cx="180" cy="180" r="180" fill="url(#glow)"/>`,
      width: 360,
      height: 360,
      dots: 0.5,
      at: (t) => ({
        ...MIDDLE,
        scale: 0.4 + 0.9 * easeOut(part(t, 0, 0.4)),
        alpha: part(t, 0, 0.12) * (1 - part(t, 0.78, 1)),
      }),
    },
    ...Array.from({ length: 14 }, (_, i): Actor => {
      const angle = (i / 14) * 2 * Math.PI + random() * 0.3;
      const reach = 120 + 70 * random();
      const colour = ['#ffe08a', '#ffffff', '#ff9fc0', '#b9a8ff'][i % 4] as string;
      return {
        body: i % 3 ? icon(i % 2 ? 'music-note-fill' : 'music-notes-fill', 26, colour) : star(13, 13, 11, colour),
        width: 26,
        height: 26,
        at: (t) => {
          const age = part(t, 0.08, 0.9);
          const flown = easeOut(age);
          return {
            x: MIDDLE.x + Math.cos(angle) * reach * flown,
            y: MIDDLE.y + Math.sin(angle) * reach * flown * 0.8 - 30 * age,
            turn: 50 * Math.sin(angle * 3) * age,
            scale: 0.5 + 0.7 * flown,
            alpha: Math.min(1, 6 * age) * (1 - part(age, 0.6, 1)),
          };
        },
      };
    }),
    {
      body: `<defs>${linear('band', [ROSE, PINK, VIOLET], [1, 0.3])}</defs><rect width="232" height="74" rx="37" fill="url(#band)"/><rect x="3" y="3" width="226" height="68" rx="34" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="1.500"/>${icon('microphone-stage-fill', 34, '#fff', 24, 20)}${text('点歌厅开启', 138, 47, 25)}${times(3, (i) => star(60 + i * 60, 10 + (i % 2) * 54, 4, '#fff3b8'))}`,
      width: 232,
      height: 74,
      at: (t) => {
        const come = part(t, 0.04, 0.2);
        const bounce = come < 1 ? easeOut(come) * 1.08 : 1 + 0.08 * (1 - part(t, 0.2, 0.28));
        return { ...MIDDLE, scale: bounce, alpha: part(t, 0.04, 0.1) * (1 - part(t, 0.86, 1)) };
      },
    },
  ],
};

export const songMovies: Record<string, MovieSource> = {
  live_request_music_will_song_icon: next,
  live_request_music_switch_animation: opening,
};
