import { linear, radial } from './drawing';
import { during, ease, glint, glow, HIDDEN, letter, part } from './effects/stage';
import { disc } from './picture';
import { edge, LIGHT, LIGHTS } from './pictures/auction_stage';
import type { Actor, MovieSource, Pose } from './svga';

const HEAD = `<defs>${linear('wood', ['#e88a52', '#b0502a', '#7a2c16'], [1, 0])}${linear('gold', ['#fff3c4', '#ffc24d', '#c9731c'], [1, 0])}${linear('handle', ['#d97c48', '#8f3c1c'])}</defs><rect x="52" y="51" width="140" height="18" rx="9" fill="url(#handle)"/><rect x="178" y="48" width="18" height="24" rx="9" fill="url(#gold)"/><rect x="12" y="6" width="56" height="108" rx="12" fill="url(#wood)"/><rect x="9" y="22" width="62" height="12" rx="4" fill="url(#gold)"/><rect x="9" y="86" width="62" height="12" rx="4" fill="url(#gold)"/><rect x="18" y="12" width="8" height="96" rx="4" fill="#fff" opacity=".25"/>`;
const BLOCK = `<defs>${linear('wood', ['#e0824a', '#8a3a1c'])}${linear('gold', ['#fff3c4', '#ffc24d', '#c9731c'])}</defs><ellipse cx="80" cy="46" rx="78" ry="13" fill="#5a1a12"/><path d="M2 28H158V46A78 13 0 0 1 2 46Z" fill="url(#wood)"/><ellipse cx="80" cy="28" rx="78" ry="13" fill="url(#gold)"/><ellipse cx="80" cy="27" rx="66" ry="9.500" fill="#b9602f"/>`;
const RING = `<defs>${radial('wave', ['#fff/0', '#fff/0', '#fff/0', '#ffe9b0/.9', '#ffb45c/0'])}</defs><ellipse cx="100" cy="26" rx="100" ry="26" fill="url(#wave)"/>`;

const SECONDS = 1.2;
/** Where the hammer strikes, and when: in time with its sound. */
const SPOT = [140, 268] as const;
const STRIKES = [0.05, 0.42] as const;
const along = (pose: (now: number) => Pose) => (t: number) => pose(t * SECONDS);
const there = (now: number) => 1 - ease.in(part(now, SECONDS - 0.14, SECONDS));

/** How far the hammer is raised, in degrees. */
function raised(now: number): number {
  const [first, second] = STRIKES;
  if (now < first) return 26 * (1 - now / first);
  if (now < second) return 60 * ease.out(part(now, first, 0.3)) * (1 - part(now, 0.32, second) ** 2);
  return 9 * Math.sin(Math.PI * part(now, second, 0.62));
}

/** The hammer strikes twice. */
const hammer: MovieSource = {
  width: 375,
  height: 375,
  fps: 30,
  seconds: SECONDS,
  actors: [
    {
      ...glow(360, '#ffb45c', 0.9),
      at: along((now) => ({ x: 187, y: 240, scale: 1, alpha: 0.55 * there(now) })),
    },
    { body: BLOCK, width: 160, height: 62, dots: 2, at: along((now) => ({ x: SPOT[0], y: 292, alpha: there(now) })) },
    ...STRIKES.map(
      (strike, i): Actor => ({
        body: RING,
        width: 200,
        height: 52,
        dots: 1,
        at: along((now) => {
          const age = part(now, strike, strike + 0.4);
          if (age <= 0 || age >= 1) return HIDDEN;
          return { x: SPOT[0], y: SPOT[1] + 8, scale: (0.5 + 1.1 * ease.out(age)) * (0.8 + 0.4 * i), alpha: 1 - age };
        }),
      }),
    ),
    {
      body: HEAD,
      width: 200,
      height: 120,
      dots: 2,
      at: along((now) => {
        const turn = raised(now);
        const angle = (turn * Math.PI) / 180;
        return {
          x: SPOT[0] + 150 - 90 * Math.cos(angle),
          y: SPOT[1] - 54 - 90 * Math.sin(angle),
          turn,
          alpha: there(now),
        };
      }),
    },
    ...Array.from({ length: 12 }, (_, i): Actor => {
      const angle = Math.PI * (1.06 + (i / 11) * 0.88);
      const far = 90 + ((i * 37) % 60);
      return {
        body: disc(5, 5, 5, i % 3 ? '#ffe08a' : '#ff9fc4'),
        width: 10,
        height: 10,
        at: along((now) => {
          const age = part(now, 0.42, 1);
          if (age <= 0 || age >= 1) return HIDDEN;
          const way = ease.out(age) * far;
          return {
            x: SPOT[0] + 1.3 * way * Math.cos(angle),
            y: SPOT[1] + way * Math.sin(angle) + 60 * age ** 2,
            scale: 1 - 0.7 * age,
            alpha: 1 - age ** 3,
          };
        }),
      };
    }),
    ...[...'成交'].map(
      (character, i): Actor => ({
        ...letter(character, 64),
        at: along((now) => {
          const age = part(now, 0.44 + i * 0.05, 0.66 + i * 0.05);
          if (age <= 0) return HIDDEN;
          return { x: 150 + i * 76, y: 76, scale: 2 - ease.over(age), alpha: Math.min(1, age * 3) * there(now) };
        }),
      }),
    ),
  ],
};

/** A bidder's light goes on: bulbs run around the portrait, and sparks fly above. */
const light = (level: number): MovieSource => {
  const { width, height, radius, bulbs } = LIGHT;
  const colour = LIGHTS[level] ?? LIGHTS[0];
  const [w, h, count] = [width - 12, height - 12, bulbs[level] ?? 16];
  const seconds = 1.2;
  const half = (odd: number) =>
    edge(w, h, radius, count)
      .filter((_, i) => i % 2 === odd)
      .map(([x, y]) => `${disc(x + 6, y + 6, 5, colour, 0.35)}${disc(x + 6, y + 6, 2.2, '#fffdf2')}`)
      .join('');
  const frame = `<defs><filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="3"/></filter>${linear('rim', ['#ffffff', colour, '#ffffff', colour])}</defs><rect x="6" y="6" width="${w}" height="${h}" rx="${radius}" fill="none" stroke="${colour}" stroke-width="8" filter="url(#soft)"/><rect x="6" y="6" width="${w}" height="${h}" rx="${radius}" fill="none" stroke="url(#rim)" stroke-width="2.600"/>`;
  return {
    width,
    height,
    seconds,
    actors: [
      {
        body: frame,
        width,
        height,
        dots: 3,
        at: (t) => ({ x: width / 2, y: height / 2, alpha: 0.8 + 0.2 * Math.cos(4 * Math.PI * t) }),
      },
      ...[0, 1].map(
        (odd): Actor => ({
          body: half(odd),
          width,
          height,
          dots: 3,
          at: (t) => ({ x: width / 2, y: height / 2, alpha: Math.floor(t * 8) % 2 === odd ? 1 : 0.15 }),
        }),
      ),
      ...Array.from({ length: 3 + level }, (_, i) =>
        glint(
          30 + 4 * level,
          [i % 2 ? width - 8 - i * 3 : 8 + i * 3, 10 + ((i * 31) % 44)],
          (i * 0.17) % 0.6,
          seconds,
          0.5,
        ),
      ),
    ],
  };
};

/** The way into the auction: a button that breathes while a shine passes over it. Its words are written by the app. */
const join: MovieSource = {
  width: 112,
  height: 38,
  seconds: 1.6,
  actors: [
    {
      body: `<defs><filter id="soft" x="-20%" y="-40%" width="140%" height="180%"><feGaussianBlur stdDeviation="2.500"/></filter></defs><rect x="6" y="6" width="100" height="28" rx="14" fill="#ff8a3c" filter="url(#soft)"/>`,
      width: 112,
      height: 38,
      at: (t) => ({ x: 56, y: 19, scale: 1, alpha: 0.5 + 0.5 * Math.sin(Math.PI * t) ** 2 }),
    },
    {
      body: `<defs>${linear('face', ['#ffd25a', '#ff8a2e', '#ff4f4a'], [1, 0.6])}${linear('shine', ['#fff/.55', '#fff/0'])}</defs><rect width="104" height="32" rx="16" fill="url(#face)"/><rect x="3" y="1.500" width="98" height="14" rx="12" fill="url(#shine)"/><rect x=".7" y=".7" width="102.600" height="30.600" rx="15.300" fill="none" stroke="#fff2c4" stroke-opacity=".85" stroke-width="1.400"/>`,
      width: 104,
      height: 32,
      dots: 3,
      at: (t) => ({ x: 56, y: 19, scale: 0.96 + 0.04 * Math.sin(Math.PI * t) ** 2 }),
    },
    {
      body: `<defs>${linear('shine', ['#fff/0', '#fff/.7', '#fff/0'], [1, 0])}</defs><path d="M9 0H24L15 28H0Z" fill="url(#shine)"/>`,
      width: 24,
      height: 28,
      at: (t) => ({ x: 20 + 72 * part(t, 0.25, 0.6), y: 19, alpha: during(t, 0.25, 0.6, 0.1) }),
    },
  ],
};

export const auctionMovies: Record<string, MovieSource> = {
  auction_hammer: hammer,
  auction_join_auction: join,
  auction_light_1: light(0),
  auction_light_2: light(1),
  auction_light_3: light(2),
  auction_light_4: light(3),
};
