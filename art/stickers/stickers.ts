import { seeded } from '../drawing';
import { beat, blend, type Drawing, during, ease, glint, glow, HIDDEN, part } from '../effects/stage';
import type { Actor, MovieSource, Pose } from '../svga';
import { apart, layers } from './emoji';

/** Of the square in which a sticker moves; things fly out of it. */
const BOX = 140;
const MIDDLE = BOX / 2;

type Way = (now: number) => Pose;

/** Jumps into sight and slips away. The rest is told by `more`, on top of that. */
const coming =
  (seconds: number, more: (now: number) => Partial<Pose> = () => ({})): Way =>
  (now) => {
    const there = ease.over(part(now, 0, 0.36), 2.2) * (1 - ease.in(part(now, seconds - 0.26, seconds - 0.02)));
    const { x = MIDDLE, y = MIDDLE + 4, scale = 1, scaleX = scale, scaleY = scale, turn = 0 } = more(now);
    const size = 0.94 * Math.max(0, there);
    return size < 0.02 ? HIDDEN : { x, y, scaleX: scaleX * size, scaleY: scaleY * size, turn };
  };

/** Soft as a ball: wide when it is low. */
const squash = (by: number) => ({ scaleX: 1 + by, scaleY: 1 - by });

function movie(seconds: number, actors: (as: (drawing: Drawing, way: Way) => Actor) => (Actor | Actor[])[]) {
  const as = (drawing: Drawing, way: Way): Actor => ({ ...drawing, at: (t) => way(t * seconds) });
  return { width: BOX, height: BOX, fps: 30, seconds, actors: actors(as).flat() } satisfies MovieSource;
}

interface Flight {
  /** When the first sets out, how far apart they are, and how long each is under way. */
  from: number;
  every: number;
  lasts: number;
  start: readonly [number, number];
  /** How far it gets at the most, and how much it falls. */
  reach: readonly [number, number];
  fall?: number;
  size: number;
}

/** Small things that fly out of something, each on a way of its own. */
const flying = (
  as: (drawing: Drawing, way: Way) => Actor,
  drawings: readonly Drawing[],
  count: number,
  { from, every, lasts, start, reach, fall = 0, size }: Flight,
) => {
  const random = seeded(`${count}${start.join()}`);
  return Array.from({ length: count }, (_, i) => {
    const [aside, high, own, lean] = [blend(-1, 1, random()), 0.6 + 0.4 * random(), 0.65 + 0.5 * random(), random()];
    return as(drawings[i % drawings.length] as Drawing, (now) => {
      const age = part(now, from + i * every, from + i * every + lasts);
      if (age <= 0 || age >= 1) return HIDDEN;
      return {
        x: start[0] + aside * reach[0] * ease.out(age) + 3 * Math.sin(age * 9 + i),
        y: start[1] + reach[1] * high * ease.out(age) + fall * age ** 2,
        scale: size * own * Math.min(1, age * 5),
        turn: (lean - 0.5) * 60 + aside * 40 * age,
        alpha: 1 - age ** 4,
      };
    });
  });
};

const heart = layers('red-heart');
const hearts = [heart, layers('pink-heart'), layers('two-hearts')];
const light = (colour: string) => glow(BOX, colour, 0.85);

/** Throws a kiss. */
const kiss = movie(2.4, (as) => {
  const push = (now: number) => during(now, 0.75, 1.25, 0.2);
  const head = coming(2.4, (now) => ({
    x: MIDDLE + 5 * push(now),
    scale: 1 + 0.07 * push(now),
    turn: -8 * during(now, 0.3, 0.95, 0.25) + 9 * push(now) + 2 * Math.sin(now * 5),
  }));
  return [
    as(layers('face-blowing-a-kiss', '0-12 19-20'), head),
    as(layers('face-blowing-a-kiss', '13-18'), (now) => {
      const gone = ease.both(part(now, 0.95, 1.75));
      return apart(head(now), [21, 20], {
        dx: 3 * gone,
        dy: -15 * gone,
        scale: (0.2 + 0.8 * ease.over(part(now, 0.4, 0.8), 3)) * (1 + 0.3 * gone),
        turn: 24 * Math.sin(gone * 5),
        alpha: 1 - part(now, 1.6, 1.85),
      });
    }),
    flying(as, hearts, 7, {
      from: 1,
      every: 0.09,
      lasts: 0.95,
      start: [MIDDLE + 22, MIDDLE + 14],
      reach: [32, -62],
      size: 0.24,
    }),
  ];
});

/** Its eyes are hearts that beat. */
const love = movie(2.4, (as) => {
  const pulse = (now: number) => beat(Math.max(0, now - 0.3), 0.62) * part(now, 0.35, 0.5);
  const head = coming(2.4, (now) => ({ ...squash(-0.035 * pulse(now)), turn: 5 * Math.sin(now * 4) }));
  const eye = (chosen: string, at: readonly [number, number]) =>
    as(layers('smiling-face-with-heart-eyes', chosen), (now) =>
      apart(head(now), at, { scale: 1.04 + 0.42 * pulse(now), turn: at[0] < 16 ? -5 : 5 }),
    );
  return [
    as(light('#ff6f9c'), (now) => ({ ...head(now), alpha: 0.35 + 0.45 * pulse(now) })),
    as(layers('smiling-face-with-heart-eyes', '0-11'), head),
    eye('12 14 16', [9.4, 10.5]),
    eye('13 15 17', [22.6, 10.5]),
    flying(as, hearts, 8, {
      from: 0.55,
      every: 0.13,
      lasts: 0.9,
      start: [MIDDLE, MIDDLE - 14],
      reach: [58, -46],
      size: 0.2,
    }),
  ];
});

/** Laughs until the tears fly. */
const laugh = movie(2.3, (as) => {
  const shake = (now: number) => during(now, 0.3, 2.1, 0.25) * Math.sin(now * 21);
  const head = coming(2.3, (now) => ({
    y: MIDDLE + 4 - 4 * Math.abs(shake(now)),
    ...squash(0.05 * shake(now)),
    turn: 13 * Math.sin(now * 3.6) * during(now, 0.2, 2.1, 0.3),
  }));
  const drop: Drawing = {
    body: '<defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#d8f1ff"/><stop offset="1" stop-color="#3f8dff"/></linearGradient></defs><path d="M10 1C14 8 18 13 18 18A8 8 0 0 1 2 18C2 13 6 8 10 1Z" fill="url(#a)"/><ellipse cx="7" cy="18" rx="2" ry="3" fill="#fff" opacity=".8"/>',
    width: 20,
    height: 28,
    dots: 3,
  };
  const tears = (side: -1 | 1) =>
    flying(as, [drop], 6, {
      from: 0.45 + (side > 0 ? 0.1 : 0),
      every: 0.22,
      lasts: 0.55,
      start: [MIDDLE + side * 40, MIDDLE - 2],
      reach: [22, -22],
      fall: 52,
      size: 0.5,
    });
  return [
    as(layers('face-with-tears-of-joy', '0-13 16-19'), head),
    as(layers('face-with-tears-of-joy', '14-15'), (now) =>
      apart(head(now), [16, 17], { scaleY: 1 + 0.14 * shake(now), scaleX: 1 + 0.04 * shake(now) }),
    ),
    tears(-1),
    tears(1),
  ];
});

/** Hides behind its hand, and looks out again. */
const shy = movie(2.4, (as) => {
  const hide = (now: number) => during(now, 0.45, 1.9, 0.3);
  const head = coming(2.4, (now) => ({
    y: MIDDLE + 4 + 3 * hide(now),
    turn: -9 * hide(now) + 2.5 * Math.sin(now * 9) * hide(now),
  }));
  const cheek: Drawing = { ...glow(40, '#ff4f7c', 1), dots: 1 };
  const blush = (x: number) =>
    as(cheek, (now) => ({ ...apart(head(now), [16, 16], {}), ...placed(head(now), x, 18), alpha: 0.75 * hide(now) }));
  return [
    as(layers('face-with-hand-over-mouth', '0-22'), head),
    blush(7),
    blush(25),
    as(layers('face-with-hand-over-mouth', '23-34'), (now) =>
      apart(head(now), [14, 24], { dy: 4 * (1 - hide(now)), dx: -1.5 * (1 - hide(now)), turn: 16 * (1 - hide(now)) }),
    ),
    flying(as, hearts, 4, {
      from: 0.8,
      every: 0.24,
      lasts: 0.9,
      start: [MIDDLE + 8, MIDDLE - 34],
      reach: [40, -26],
      size: 0.17,
    }),
  ];
});
/** Where a point of a face, in its 32 units, is by now. */
const placed = (face: Pose, x: number, y: number) => {
  const { x: atX, y: atY } = apart({ ...face }, [16, 16], { dx: x - 16, dy: y - 16 });
  return { x: atX, y: atY };
};

/** Opens its arms, and holds tight. */
const hug = movie(2.4, (as) => {
  const tight = (now: number) => ease.over(part(now, 0.7, 1), 1.6) * (1 - ease.both(part(now, 1.75, 2.05)));
  const head = coming(2.4, (now) => ({
    ...squash(0.045 * tight(now)),
    turn: 6 * Math.sin((now - 1) * 6) * tight(now),
  }));
  const hand = (chosen: string, side: -1 | 1) =>
    as(layers('hugging-face', chosen), (now) =>
      apart(head(now), [16 + side * 9, 25], {
        dx: side * 4.5 * (1 - tight(now)),
        dy: -3 * (1 - tight(now)),
        turn: side * (-26 + 26 * tight(now)),
      }),
    );
  return [
    as(light('#ffb84d'), (now) => ({ ...head(now), alpha: 0.6 * tight(now) })),
    as(layers('hugging-face', '0-15'), head),
    hand('16-24', -1),
    hand('25-35', 1),
    flying(as, hearts, 6, {
      from: 0.95,
      every: 0.1,
      lasts: 0.85,
      start: [MIDDLE, MIDDLE - 30],
      reach: [56, -34],
      size: 0.2,
    }),
  ];
});

/** Weeps a stream. */
const cry = movie(2.4, (as) => {
  const sob = (now: number) => during(now, 0.3, 2.1, 0.2) * Math.sin(now * 15);
  const head = coming(2.4, (now) => ({ y: MIDDLE + 4 + 2 * sob(now), ...squash(0.025 * sob(now)) }));
  const drop: Drawing = {
    body: '<circle cx="8" cy="8" r="7" fill="#5aa2ff"/><circle cx="6" cy="6" r="2.400" fill="#fff" opacity=".9"/>',
    width: 16,
    height: 16,
    dots: 3,
  };
  const splash = (x: number) =>
    flying(as, [drop], 9, {
      from: 0.45,
      every: 0.16,
      lasts: 0.42,
      start: [MIDDLE + x, MIDDLE + 40],
      reach: [22, -18],
      fall: 26,
      size: 0.42,
    });
  return [
    as(layers('loudly-crying-face', '0-7'), head),
    as(layers('loudly-crying-face', '8'), (now) =>
      apart(head(now), [16, 13], { scaleY: ease.out(part(now, 0.25, 0.5)) * (1 + 0.03 * Math.sin(now * 30)) }),
    ),
    as(layers('loudly-crying-face', '9-10'), head),
    as(layers('loudly-crying-face', '11'), (now) =>
      apart(head(now), [16, 19], { scaleY: 1 + 0.16 * sob(now), scaleX: 1 - 0.08 * sob(now) }),
    ),
    splash(-24),
    splash(24),
  ];
});

/** Says hello. */
const hello = movie(2.1, (as) => {
  const wave = (now: number) => during(now, 0.3, 1.8, 0.15) * Math.sin((now - 0.3) * 15);
  const hand = coming(2.1, (now) => ({ turn: 17 * wave(now), x: MIDDLE + 5 * wave(now) }));
  const trace = (chosen: string, side: -1 | 1) =>
    as(layers('waving-hand', chosen), (now) => ({
      ...coming(2.1)(now),
      alpha: Math.max(0, side * wave(now)) ** 0.6,
    }));
  return [trace('31-35', -1), trace('36-39', 1), as(layers('waving-hand', '0-30 40'), hand)];
});

const sparks = ['#ffd34d', '#ff7fa8', '#7fc4ff', '#9be08a'].map(
  (colour): Drawing => ({
    body: `<rect x="3" y="1" width="10" height="14" rx="3" fill="${colour}"/><rect x="4.500" y="2.500" width="3" height="9" rx="1.500" fill="#fff" opacity=".5"/>`,
    width: 16,
    height: 16,
    dots: 3,
  }),
);

/** Two hands that meet, and sparks where they do. */
const clap = movie(2.1, (as) => {
  const CLAPS = 4;
  const open = (now: number) => during(now, 0.3, 1.8, 0.1) * Math.abs(Math.sin(((now - 0.3) * Math.PI * CLAPS) / 1.5));
  const whole = coming(2.1);
  return [
    as(light('#ffc34d'), (now) => ({ ...whole(now), alpha: 0.55 * (1 - open(now)) * during(now, 0.5, 1.7, 0.1) })),
    as(layers('clapping-hands', '0-12'), (now) =>
      apart(whole(now), [16, 30], { dx: 2.5 * open(now), turn: 14 * open(now) }),
    ),
    as(layers('clapping-hands', '14-19 32-42'), (now) =>
      apart(whole(now), [16, 30], { dx: -2.5 * open(now), turn: -13 * open(now) }),
    ),
    ...[1, 2, 3].map((i) =>
      flying(as, sparks, 7, {
        from: 0.3 + (i * 1.5) / CLAPS,
        every: 0,
        lasts: 0.5,
        start: [MIDDLE - 10 + i, MIDDLE - 24],
        reach: [52, -36],
        fall: 24,
        size: 0.42,
      }),
    ),
  ];
});

/** Two mugs that clink. */
const cheers = movie(2.2, (as) => {
  const apartBy = (now: number) =>
    1 - ease.in(part(now, 0.45, 0.72)) + 0.5 * during(now, 0.74, 1.25, 0.22) - 0.1 * during(now, 1.25, 1.5, 0.1);
  const whole = coming(2.2);
  const mug = (chosen: string, side: -1 | 1) =>
    as(layers('clinking-beer-mugs', chosen), (now) =>
      apart(whole(now), [16 + side * 7, 22], {
        dx: side * 4.5 * apartBy(now),
        dy: side * -2 * apartBy(now),
        turn: side * 17 * apartBy(now),
      }),
    );
  const foam: Drawing = {
    body: '<circle cx="8" cy="8" r="7" fill="#fff3cf"/><circle cx="6" cy="6" r="3" fill="#fff"/>',
    width: 16,
    height: 16,
    dots: 3,
  };
  const splash = (from: number) =>
    flying(as, [foam], 10, {
      from,
      every: 0,
      lasts: 0.75,
      start: [MIDDLE + 2, MIDDLE - 14],
      reach: [48, -46],
      fall: 58,
      size: 0.5,
    });
  return [
    as(light('#ffd56b'), (now) => ({ ...whole(now), alpha: 0.8 * during(now, 0.66, 1.1, 0.15) })),
    mug('4-21', 1),
    mug('26-48', -1),
    splash(0.7),
    splash(1.3),
  ];
});

/** A flower that opens, and gives its petals to the wind. */
const rose = movie(2.6, (as) => {
  const flower = coming(2.6, (now) => ({
    turn: 7 * Math.sin(now * 3.2) + 10 * (1 - ease.over(part(now, 0, 0.7), 2)),
    y: MIDDLE + 3,
  }));
  const petal: Drawing = {
    body: '<defs><radialGradient id="a" cx=".4" cy=".25" r=".8"><stop stop-color="#ffb3c0"/><stop offset=".5" stop-color="#f2456a"/><stop offset="1" stop-color="#b5123f"/></radialGradient></defs><path d="M10 19C2 16 0 7 4 2 7 0 9 2 10 3 12 0 15 0 17 3 20 8 17 16 10 19Z" fill="url(#a)"/>',
    width: 20,
    height: 20,
    dots: 3,
  };
  return [
    as(light('#ff5f8a'), (now) => ({ ...flower(now), turn: 0, alpha: 0.6 * during(now, 0.3, 2.3, 0.4) })),
    as(layers('rose', '0-15'), flower),
    as(layers('rose', '16-27'), (now) =>
      apart(flower(now), [16, 18], { scale: 0.6 + 0.44 * ease.over(part(now, 0.25, 0.75), 2.4) }),
    ),
    flying(as, [petal], 9, {
      from: 0.7,
      every: 0.13,
      lasts: 1,
      start: [MIDDLE, MIDDLE - 26],
      reach: [66, -22],
      fall: 84,
      size: 0.6,
    }),
    glint(34, [MIDDLE - 14, MIDDLE - 32], 0.7, 2.6),
    glint(26, [MIDDLE + 16, MIDDLE - 20], 1.15, 2.6),
    glint(30, [MIDDLE + 2, MIDDLE - 40], 1.6, 2.6),
  ];
});

/** An arrow that hits, and a heart that feels it. */
const hit = movie(2.4, (as) => {
  const HITS = 0.62;
  const pulse = (now: number) => (now < HITS ? 0 : beat(now - HITS, 0.6));
  const target = coming(2.4, (now) => ({
    scale: 1 + 0.09 * pulse(now),
    x: MIDDLE + 5 * during(now, HITS - 0.02, HITS + 0.2, 0.08),
    turn: 7 * Math.sin((now - HITS) * 30) * (now < HITS ? 0 : Math.exp(-(now - HITS) * 6)),
  }));
  const arrow = (chosen: string) =>
    as(layers('heart-with-arrow', chosen), (now) => {
      const way = 1 - ease.in(part(now, HITS - 0.22, HITS));
      return apart(target(now), [16, 16], { dx: 24 * way, dy: 24 * way, alpha: part(now, HITS - 0.22, HITS - 0.14) });
    });
  return [
    as(light('#ff3f74'), (now) => ({ ...target(now), turn: 0, alpha: 0.75 * pulse(now) })),
    arrow('0 6'),
    as(layers('heart-with-arrow', '1-5'), target),
    arrow('7-11'),
    flying(as, hearts, 10, {
      from: HITS,
      every: 0.05,
      lasts: 1.05,
      start: [MIDDLE, MIDDLE - 6],
      reach: [66, -58],
      fall: 20,
      size: 0.2,
    }),
  ];
});

/** What people on the mic show over their pictures. */
export const stickers: Record<string, MovieSource> = {
  'sticker-kiss': kiss,
  'sticker-love': love,
  'sticker-hit': hit,
  'sticker-rose': rose,
  'sticker-hug': hug,
  'sticker-shy': shy,
  'sticker-laugh': laugh,
  'sticker-cry': cry,
  'sticker-hello': hello,
  'sticker-clap': clap,
  'sticker-cheers': cheers,
};
