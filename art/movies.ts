import { inviteConfirm } from './answer';
import { applause } from './applause_movie';
import { auctionMovies } from './auction_movies';
import { linear, radial, seeded } from './drawing';
import { part } from './effects/stage';
import { giftBag } from './gift_bag_movie';
import { giftMovies } from './gift_movies';
import { intimacyUpgrade } from './intimacy_movie';
import { marriageMovies } from './marriage_movies';
import { matchSucceed } from './match_movie';
import { momentMovies } from './moment_movies';
import { icon, PINK } from './picture';
import { start, warmTab } from './pictures/start';
import { portrait } from './portrait';
import { redPacketMovies } from './red_packet_movies';
import { roomMovies } from './room_movies';
import { sayLoveMovies } from './say_love_movies';
import { songMovies } from './song_movies';
import { rolling } from './stickers/die';
import type { Actor, MovieSource } from './svga';
import { wishAchieved } from './wish_movie';

const wave = (t: number) => Math.sin(t * 2 * Math.PI);
/** Up and down once in a turn, 0 to 1. */
const pulse = (t: number) => (1 - Math.cos(t * 2 * Math.PI)) / 2;

const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';
const heart = (from: string, to: string) =>
  `<defs>${linear('heart', [from, to])}</defs><path fill="url(#heart)" d="${HEART}"/><ellipse cx="17" cy="16" rx="7" ry="5" fill="#fff" opacity=".45" transform="rotate(-35 17 16)"/>`;

/** Bars that dance as somebody speaks or sings. */
function bars(size: number, colours: string[], count = 3): MovieSource {
  const width = size * 0.13;
  const gap = size * 0.24;
  return {
    width: size,
    height: size,
    seconds: 1.2,
    actors: Array.from({ length: count }, (_, i): Actor => {
      const speed = 1 + (i % 2);
      return {
        body: `<rect width="${width}" height="${size * 0.7}" rx="${width / 2}" fill="${colours[i % colours.length]}"/>`,
        width,
        height: size * 0.7,
        at: (t) => {
          const scaleY = 0.3 + 0.7 * pulse(t * speed + i * 0.37);
          return { x: size / 2 + (i - (count - 1) / 2) * gap, y: size * 0.85 - (size * 0.7 * scaleY) / 2, scaleY };
        },
      };
    }),
  };
}

/** Rings that spread from the middle. */
function rings(size: number, colour: string, count = 3): MovieSource {
  const body = `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2 - 2}" fill="${colour}" fill-opacity=".22" stroke="${colour}" stroke-width="2"/>`;
  return {
    width: size,
    height: size,
    seconds: 1.8,
    actors: Array.from({ length: count }, (_, i) => ({
      body,
      width: size,
      height: size,
      at: (t) => {
        const age = (t + i / count) % 1;
        return { x: size / 2, y: size / 2, scale: 0.62 + 0.38 * age, alpha: Math.min(1, 1.4 * (1 - age)) };
      },
    })),
  };
}

/** Two hearts that circle and beat while a list loads. */
const loading: MovieSource = {
  width: 60,
  height: 34,
  seconds: 1.2,
  fps: 30,
  actors: [
    ['#ff9fbd', PINK, 0],
    ['#ffd08a', '#ff8a3c', 0.5],
  ].map(([from, to, shift]): Actor => {
    const turn = (t: number) => t + Number(shift);
    return {
      body: heart(String(from), String(to)),
      width: 64,
      height: 60,
      at: (t) => ({
        x: 30 + 12 * wave(turn(t)),
        y: 17,
        scale: 0.3 + 0.08 * wave(turn(t) + 0.25),
        alpha: 0.72 + 0.28 * pulse(turn(t)),
      }),
    };
  }),
};

const star: MovieSource = (() => {
  const random = seeded('star');
  const body = `<defs>${radial('glow', ['#fff6c8', '#ffd45a/.5', '#ffd45a/0'])}</defs><circle cx="20" cy="20" r="20" fill="url(#glow)"/><path d="M20 0C20.8 14 26 19.2 40 20C26 20.8 20.8 26 20 40C19.2 26 14 20.8 0 20C14 19.2 19.2 14 20 0Z" fill="#fff"/>`;
  return {
    width: 375,
    height: 120,
    seconds: 2.4,
    actors: Array.from({ length: 16 }, () => {
      const [x, y, size, phase] = [20 + random() * 335, 12 + random() * 96, 0.35 + random() * 0.6, random()];
      return {
        body,
        width: 40,
        height: 40,
        at: (t: number) => {
          const light = Math.max(0, wave(t + phase));
          return { x, y: y - 8 * ((t + phase) % 1), scale: size * light, turn: 40 * t, alpha: light };
        },
      };
    }),
  };
})();

/** A button that breathes, with a shine that passes over it. */
const button = (width: number, height: number, symbol: string, word: string): MovieSource => {
  const [middle, centre, plate] = [width / 2, height / 2, height - 4];
  const size = height * 0.45;
  const left = middle - (size + 6 + word.length * 16) / 2;
  return {
    width,
    height,
    seconds: 1.6,
    actors: [
      {
        body: `<defs>${linear('plate', ['#ff7aa2', '#ff2e62'], [1, 0.4])}</defs><rect x="2" y="2" width="${width - 4}" height="${plate}" rx="${plate / 2}" fill="url(#plate)"/>${icon(symbol, size, '#fff', left, centre - size / 2)}<text x="${left + size + 6}" y="${centre + 5.5}" font-family="Noto Sans CJK SC" font-weight="700" font-size="16" fill="#fff">${word}</text>`,
        width,
        height,
        at: (t) => ({ x: middle, y: centre, scale: 0.95 + 0.05 * pulse(t) }),
      },
      {
        body: `<defs>${linear('shine', ['#fff/0', '#fff/.55', '#fff/0'], [1, 0])}</defs><path d="M10 0H30L20 34H0Z" fill="url(#shine)"/>`,
        width: 30,
        height: 34,
        at: (t) => ({
          x: 22 + (width - 45) * part(t, 0.2, 0.7),
          y: centre,
          alpha: Math.sin(Math.PI * part(t, 0.2, 0.7)),
        }),
      },
    ],
  };
};

/** In place of animations that aren't drawn yet: a soft light that comes and goes. */
const standIn: MovieSource = {
  width: 100,
  height: 100,
  seconds: 1,
  actors: [
    {
      body: `<defs>${radial('soft', ['#b79cf5/.5', '#b79cf5/0'])}</defs><circle cx="50" cy="50" r="50" fill="url(#soft)"/>`,
      width: 100,
      height: 100,
      at: (t) => ({ x: 50, y: 50, scale: 0.6 + 0.3 * pulse(t), alpha: 0.15 + 0.85 * pulse(t) }),
    },
  ],
};

/** A face that looks to both sides, nods and blinks, with a line that reads it. */
const faceGuide: MovieSource = {
  width: 230,
  height: 230,
  seconds: 4,
  actors: [
    {
      body: `<defs>${linear('back', ['#fff0f5', '#eee6ff'])}</defs><rect width="230" height="230" fill="url(#back)"/>`,
      width: 230,
      height: 230,
      at: () => ({ x: 115, y: 115 }),
    },
    ...[false, true].map(
      (blink): Actor => ({
        body: portrait('guide', 'f', { blink, mouth: 0 })
          .replace(/<rect width="200" height="200"[^>]*>/, '')
          .replace(/<svg[^>]*>|<\/svg>/g, ''),
        width: 200,
        height: 200,
        at: (t) => ({
          x: 115 + 10 * wave(t),
          y: 132 + 3 * wave(2 * t),
          scaleX: 1 - 0.07 * Math.abs(wave(t)),
          turn: 3 * wave(t),
          alpha: blink === (t * 4) % 1 > 0.86 ? 1 : 0,
        }),
      }),
    ),
    {
      body: `<defs>${linear('ray', ['#ff3f74/0', '#ff3f74/.35'])}</defs><rect width="230" height="40" fill="url(#ray)"/><rect y="38" width="230" height="2" fill="#ff3f74"/>`,
      width: 230,
      height: 40,
      at: (t) => ({ x: 115, y: 20 + 190 * pulse(2 * t), alpha: 0.8 }),
    },
  ],
};

/** A tab's icon springs up when it is chosen, with sparks around it. */
const chosenTab = (body: string): MovieSource => ({
  width: 28,
  height: 28,
  fps: 30,
  seconds: 0.6,
  actors: [
    ...Array.from({ length: 6 }, (_, i): Actor => {
      const angle = (i / 6) * 2 * Math.PI + 0.4;
      return {
        body: `<circle cx="2" cy="2" r="2" fill="${i % 2 ? '#ffc46b' : '#ff9fbd'}"/>`,
        width: 4,
        height: 4,
        at: (t) => {
          const away = 6 + 8 * part(t, 0.1, 0.7);
          return {
            x: 14 + away * Math.cos(angle),
            y: 14 + away * Math.sin(angle),
            scale: 1 - part(t, 0.3, 0.8),
            alpha: t < 0.8 ? 1 : 0,
          };
        },
      };
    }),
    {
      body,
      width: 28,
      height: 28,
      at: (t) => ({
        x: 14,
        y: 14,
        scale: 1 - 0.4 * Math.exp(-5 * t) * Math.cos(14 * t),
        turn: 14 * Math.exp(-5 * t) * Math.sin(14 * t),
      }),
    },
  ],
});

/** By the name under which the app asks for them: "loading" is "images/loading.svga". */
export const movies: Record<string, MovieSource> = {
  stand_in: standIn,
  loading,
  star,
  live_red: bars(20, [PINK]),
  live_white: bars(20, ['#ffffff']),
  seven_live: bars(20, ['#ffffff', '#ffe08a']),
  ktv_singing: bars(24, [PINK], 4),
  ktv_applause: applause,
  chat_open_room_chat: bars(20, ['#5a7dff', '#8fa2ff'], 4),
  chat_open_room_fluctuate: bars(20, [PINK, '#ff9fbd'], 4),
  company_room_voice_animation: bars(20, ['#ffffff'], 4),
  expression_dice: await rolling(),
  sound_wave: rings(80, '#ffffff'),
  sound_wave_male: rings(80, '#7fb4ff'),
  sound_wave_female: rings(80, '#ff9fbd'),
  btn_sm: button(145, 44, 'video-camera-fill', '免费上麦'),
  visitor_new_secret: button(123, 40, 'eye-bold', '看看是谁'),
  give_away_female: button(242, 50, 'gift-fill', '送给她'),
  give_away_male: button(242, 50, 'gift-fill', '送给他'),
  invite_confirm: inviteConfirm,
  new_index_tab_quelvar: chosenTab(start.new_index_tab_select_quelvar?.body ?? ''),
  new_index_tab_live: chosenTab(warmTab('live')),
  new_index_tab_reward: chosenTab(warmTab('reward')),
  new_index_tab_social: chosenTab(warmTab('social')),
  new_index_tab_attention: chosenTab(warmTab('attention')),
  new_index_tab_mine: chosenTab(icon('user-circle-fill', 28, PINK)),
  face_verify_guide_animation: faceGuide,
  wish_list_achieved: wishAchieved,
  intimacy_upgrade: intimacyUpgrade,
  ...roomMovies,
  ...songMovies,
  ...auctionMovies,
  ...giftMovies,
  female_introduce_gift: giftBag,
  ...sayLoveMovies,
  ...momentMovies,
  ...marriageMovies,
  ...redPacketMovies,
  match_succeed: matchSucceed,
};

/** Rings of light around the portrait of somebody who is live. */
const liveFrame = (from: string, to: string): MovieSource => ({
  width: 70,
  height: 70,
  seconds: 1.6,
  actors: [0, 0.5].map((phase) => ({
    body: `<defs>${linear('ring', [from, to], [1, 1])}</defs><circle cx="35" cy="35" r="32" fill="none" stroke="url(#ring)" stroke-width="2.5"/>`,
    width: 70,
    height: 70,
    at: (t) => {
      const age = (t + phase) % 1;
      return { x: 35, y: 35, scale: 0.88 + 0.14 * age, turn: 360 * t, alpha: Math.sin(Math.PI * age) };
    },
  })),
});

/** Two hearts that find each other. */
const meeting: MovieSource = {
  width: 162,
  height: 98,
  seconds: 1.6,
  actors: [
    ...risingSparks(12),
    ...[-1, 1].map(
      (side): Actor => ({
        body: side < 0 ? heart('#ff9fbd', PINK) : heart('#ffd08a', '#ff8a3c'),
        width: 64,
        height: 60,
        at: (t) => {
          const near = Math.sin(Math.PI * t) ** 2;
          return {
            x: 81 + side * (46 - 32 * near),
            y: 42 - 5 * near,
            scale: 0.42 + 0.16 * near,
            turn: side * (14 - 26 * near),
          };
        },
      }),
    ),
  ],
};

function risingSparks(count: number): Actor[] {
  const random = seeded('sparks');
  return Array.from({ length: count }, () => {
    const [x, y, phase] = [81 + (random() - 0.5) * 120, 76, random()];
    return {
      body: '<path d="M4 0Q4.4 3.6 8 4 4.4 4.4 4 8 3.6 4.4 0 4 3.6 3.6 4 0Z" fill="#ffe3a8"/>',
      width: 8,
      height: 8,
      at: (t: number) => {
        const age = (t + phase) % 1;
        return { x, y: y - 66 * age, scale: 0.5 + age, alpha: Math.sin(Math.PI * age) };
      },
    };
  });
}

/** By the name under which the app asks for them: "on_live" is "images/on_live.gif". */
export const moving: Record<string, MovieSource> = {
  on_live: liveFrame('#ff9fbd', PINK),
  quick_start: meeting,
  convert_loading: meeting,
};
