/*
 * Stages a launch of seven seconds in which the rocket itself climbs less than 200 points and the
 * scenery does the rest: ground and smoke sink by height, streaks and clouds rush down, and the
 * moon comes in by halo. The poses are tied together by the shared moments LIT, OFF, THERE and
 * END. The flame has no course of its own, as fire asks flight for the rocket's pose and hangs the
 * flame beneath it. Random values are drawn while the actors are built, so that a pose depends on
 * the time alone.
 */
import { linear, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource } from '../svga';
import { moon, night } from './heavens';
import { before, meeting, title } from './meeting';
import { blend, clouds, type Drawing, during, ease, glint, glow, HIDDEN, motes, part, rays, SCREEN } from './stage';

const SECONDS = 7;
/**
 * Half of the picture's 375 points, and the axis that rocket, ramp, glow and moon share.
 */
const MIDDLE = 187.5;
/** When the engine is lit, when it lifts off, when it has reached the moon, and from when it goes. */
const [LIT, OFF, THERE, END] = [0.7, 1.25, 3.1, 5.7];

const at = before(SECONDS, 0.12);

/** How far the ground lies below by now: the camera climbs with the rocket. */
const height = (now: number) => 1500 * ease.in(part(now, OFF, 2.9));

/**
 * The nozzle ends at 258 and the centre is at 135, and fire relies on that distance. On the ramp,
 * at a scale of 0.92, the foot is at 548 + 0.92 * 135 = 672, just above the ramp's top at 684 -
 * 180 + 172 = 676.
 */
const rocket: Drawing = {
  body: `<defs>${linear('hull', ['#b9a2e6', '#f6f0ff', '#ffffff', '#efe2fb', '#a888da', '#6d4fb4'], [1, 0])}${linear('nose', ['#c41858', '#ff6f9c', '#ffc0d4', '#f23f7c', '#a01050'], [1, 0])}${linear('fin', ['#ff7da6', '#e62f70', '#8d0f4e'], [0.4, 1])}${linear('gold', ['#fff3c0', '#ffc65c', '#b9752c'], [1, 1])}${radial('glass', ['#fffbe0', '#ffd98a', '#f59a5c', '#a0486a'], [0.4, 0.34, 0.75])}${linear('nozzle', ['#3c2a66', '#9d8ac8', '#d9cdf2', '#5c4790'], [1, 0])}</defs>
<path d="M46 168C14 184 4 222 12 262 26 240 40 230 60 226Z" fill="url(#fin)"/><path d="M134 168C166 184 176 222 168 262 154 240 140 230 120 226Z" fill="url(#fin)"/>
<path d="M16 250C22 216 32 194 48 180" stroke="#ffd0df" stroke-width="2" fill="none" opacity=".7"/>
<path d="M62 236H118L112 258H68Z" fill="url(#nozzle)"/><path d="M66 246H114" stroke="#2c1c50" stroke-width="1.5" opacity=".6"/>
<path d="M90 6C128 46 140 104 140 152 140 194 130 222 118 240H62C50 222 40 194 40 152 40 104 52 46 90 6Z" fill="url(#hull)"/>
<path d="M90 6C113 30 127 62 134 96Q90 76 46 96C53 62 67 30 90 6Z" fill="url(#nose)"/><path d="M46 96Q90 76 134 96" stroke="url(#gold)" stroke-width="4" fill="none"/>
<path d="M42 190Q90 212 138 190" stroke="url(#gold)" stroke-width="3.5" fill="none"/><path d="M50 214Q90 232 130 214" stroke="#8a6cc4" stroke-width="1.4" fill="none" opacity=".7"/>
<circle cx="90" cy="142" r="29" fill="url(#gold)"/><circle cx="90" cy="142" r="24" fill="#5a2f7c"/><circle cx="90" cy="142" r="22" fill="url(#glass)"/><path d="M74 136A17 17 0 0 1 92 125" stroke="#fff" stroke-width="4" stroke-linecap="round" fill="none" opacity=".85"/>
${times(12, (i) => `<circle cx="90" cy="115.5" r="1.5" fill="#8a5a28" transform="rotate(${i * 30} 90 142)"/>`)}
<path d="M82 178h16v0a8 8 0 0 1-8 8 8 8 0 0 1-8-8Z" fill="#ff5f93" opacity="0"/>
<path d="M62 60C52 88 48 120 50 150" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".75"/>
<path d="M90 168c-4-5-11-1-9 5 1 4 6 7 9 9 3-2 8-5 9-9 2-6-5-10-9-5Z" fill="#ff5f93"/><path d="M86 210V262Q90 268 94 262V210Q90 204 86 210Z" fill="url(#fin)"/>`,
  width: 180,
  height: 270,
  dots: 2,
};

/**
 * The root is near the top, 104 above the centre. Whoever stretches the flame has to move its
 * centre as well, or the root leaves the nozzle.
 */
const flame: Drawing = {
  body: `<defs>${linear('outer', ['#fff2b0', '#ffb040', '#ff5f4a/.8', '#ff3f7a/.35', '#ff3f9a/0'])}${linear('inner', ['#ffffff', '#fff6c8', '#ffd86a/.7', '#ffb040/0'])}<filter id="soft" x="-40%" y="-10%" width="180%" height="120%"><feGaussianBlur stdDeviation="3.4"/></filter></defs><path d="M24 6H76C88 60 74 150 50 214 26 150 12 60 24 6Z" fill="url(#outer)" filter="url(#soft)"/><path d="M36 4H64C70 44 62 100 50 140 38 100 30 44 36 4Z" fill="url(#inner)"/>`,
  width: 100,
  height: 220,
  dots: 1.2,
};

/** Hills at night, a town between them, and the ramp. */
function ground(): Drawing {
  const random = seeded('town');
  // Takes five values in the order x, y, size, colour, strength. The sequence is shared, so a
  // change here moves all the lamps that follow.
  const lamp = () =>
    `<circle cx="${20 + random() * 460}" cy="${118 + random() * 46}" r="${0.7 + random() * 1.2}" fill="${random() < 0.6 ? '#ffd98a' : '#ffb3c9'}" opacity="${0.5 + random() * 0.5}"/>`;
  // The lamps are painted between the two hills, so that low ones vanish behind the near hill. The
  // ramp is centred on 250, half of the width, and so stands right under the rocket.
  return {
    body: `<defs>${linear('far', ['#7a4aa6', '#3b2270'])}${linear('near', ['#44277e', '#160b3c'])}${linear('steel', ['#a58ad6', '#4c3688'], [1, 0])}</defs><path d="M0 130Q70 60 150 104 230 40 320 96 400 56 500 120V360H0Z" fill="url(#far)"/>${times(90, lamp)}<path d="M0 186Q120 130 250 172 380 136 500 190V360H0Z" fill="url(#near)"/><path d="M190 172H310L326 190H174Z" fill="url(#steel)"/><path d="M176 190H324V198H176Z" fill="#20124e"/>${times(7, (i) => `<circle cx="${190 + i * 20}" cy="194" r="2" fill="${i % 2 ? '#ffdc80' : '#ff6f9c'}"/>`)}`,
    width: 500,
    height: 360,
    dots: 1.6,
  };
}

/**
 * Clear at the top and bright below, because it falls and its tail stays behind.
 */
const streak: Drawing = {
  body: `<defs>${linear('streak', ['#fff/0', '#cfd8ff/.7', '#fff'])}</defs><rect x="1" width="2" height="120" rx="1" fill="url(#streak)"/>`,
  width: 4,
  height: 120,
  dots: 1.5,
};

/** Stars fly past while the rocket is fast. */
function streaks(): Actor[] {
  const random = seeded('speed');
  return Array.from({ length: 34 }, () => {
    // Read once for each streak; calls within the pose would throw it to another place in every
    // frame.
    const [x, start, near] = [random() * 375, blend(1.9, 3.3, random()), random()];
    return at(streak, 0, (now) => {
      // The nearest streaks cross in 0.25 seconds and the farthest in 0.5; near also makes them
      // larger and brighter.
      const way = part(now, start, start + 0.5 - 0.25 * near);
      if (way <= 0 || way >= 1) return HIDDEN;
      // Even at the largest scale of 2, which makes it 240 high, a streak starts with its lower
      // edge at 0 and ends with its upper edge at 860, so it comes and goes unseen. The fade
      // belongs to the climb as a whole.
      return {
        x,
        y: -120 + 1100 * way,
        scale: 0.7 + near * 1.3,
        alpha: (0.3 + 0.7 * near) * during(now, 1.8, 3.6, 0.4),
      };
    });
  });
}

/** It shivers before it flies, hurries through the sky, floats before the moon and leaves for it. */
function flight(now: number) {
  // At most 1.8 points, from ignition to arrival. The unlike rates of 71 and 83 keep the shaking
  // from running along one line.
  const shiver = during(now, LIT, THERE, 0.3) * 1.8;
  const up = ease.both(part(now, OFF, THERE));
  // Runs from 5.5 to 6.65 and shrinks the rocket to 1.12 * 0.12, about 0.13, so that it seems to
  // fly away into the distance.
  const go = ease.in(part(now, END - 0.2, SECONDS - 0.35));
  // Lets the swaying grow over 0.6 seconds. At full width from the start, x alone would jump by 6
  // * sin(5.27), about 5 points, at 3.1.
  const floating = part(now, THERE, THERE + 0.6);
  return {
    x: MIDDLE + shiver * Math.sin(now * 71) + 6 * floating * Math.sin(now * 1.7) + 62 * go,
    y: blend(548, 356, up) + shiver * Math.cos(now * 83) + 7 * floating * Math.sin(now * 2.3) - 210 * go,
    scale: blend(0.92, 1.12, up) * (1 - 0.88 * go),
    turn: 5 * floating * Math.sin(now * 1.3) + 16 * go,
    alpha: during(now, 0, SECONDS - 0.4, 0.35),
  };
}

const fire = (now: number) => {
  // With the whole pose taken from here, the flame shivers, sways and leaves with the rocket; only
  // its strength is worked out below.
  const { x, y, scale, turn, alpha } = flight(now);
  // Full 0.35 seconds after ignition, then throttled between 2.9 and 3.5 to 0.45, for floating
  // before the moon.
  const power = ease.out(part(now, LIT, LIT + 0.35)) * (1 - 0.55 * part(now, THERE - 0.2, THERE + 0.4));
  // Flickers between 0.84 and 1 of the power, and is up to 35 percent longer during the climb.
  const long = power * (0.92 + 0.08 * Math.sin(now * 57)) * (1 + 0.35 * during(now, OFF, THERE, 0.4));
  const angle = (turn * Math.PI) / 180;
  // Keeps the root in the nozzle at any length: it lies 118 + 100 * long - 104 * long below the
  // rocket's centre, before scaling. That is 114 for a length of 1, and the nozzle reaches from
  // 101 to 123.
  const below = scale * (118 + 100 * long);
  // The distance turns with the rocket: when it leans to the right, its tail swings to the left,
  // hence the minus at x.
  return {
    x: x - below * Math.sin(angle),
    y: y + below * Math.cos(angle),
    turn,
    scaleX: scale * (0.7 + 0.3 * power),
    scaleY: scale * long,
    alpha: power > 0.03 ? alpha : 0,
  };
};

/** Smoke that rolls away to both sides of the ramp, and stays behind. */
const smoke = ([-1, 1] as const).flatMap((side) =>
  [0, 1, 2].map((i) =>
    at(clouds(`smoke${i}`, 300, 150, ['#fff0e6', '#f0a6bc', '#6c4098']), 0.5, (now) => {
      // Later puffs start 0.13 after each other, take longer and roll farther: the third ends 26 +
      // 154 = 180 from the middle.
      const grown = ease.out(part(now, LIT + i * 0.13, LIT + 1.2 + i * 0.2));
      // The side also mirrors the cloud. The smoke sinks with the ground and is switched off at a
      // height of 700, when it is far below the picture.
      return {
        x: MIDDLE + side * (26 + (70 + i * 42) * grown),
        y: 706 - i * 14 + height(now),
        scaleX: side * (0.25 + 0.75 * grown),
        scaleY: 0.25 + 0.85 * grown,
        alpha: grown > 0 && height(now) < 700 ? Math.min(1, grown * 2.5) : 0,
      };
    }),
  ),
);

/** Clouds through which it breaks. */
const layers = [0, 1, 2].map((i) =>
  at(clouds(`layer${i}`, 620, 210, ['#ffe6ee', '#c884c4', '#4c2c8c']), 0.8, (now) => {
    // Each layer takes 0.8 seconds and starts 0.16 after the one before, so all three are on their
    // way together from 2.07 to 2.55.
    const way = part(now, 1.75 + i * 0.16, 2.55 + i * 0.16);
    // The power applies to the eased share before it is multiplied. A cloud is 210 high, so it
    // starts with its lower edge at -150 + 84 = -66 and ends with its upper edge at 970 - 136.5 =
    // 833.5. Both lie outside the picture, so it needs no fade.
    return way <= 0 || way >= 1
      ? HIDDEN
      : { x: 130 + 90 * i, y: -150 + 1120 * ease.in(way) ** 0.6, scale: 0.8 + 0.5 * way };
  }),
);

/**
 * One course for the moon and the glow behind it, so that they arrive together. It begins at 2.3,
 * while clouds still pass, and ends 0.4 seconds after the rocket has arrived.
 */
const halo = (now: number) => ease.out(part(now, 2.3, 3.5));

/** A rocket leaves a small town at night, breaks through the clouds and takes the two to the moon. */
export const toTheMoon: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(
      night('launch', ['#07051f', '#0e0a38', '#1b1258', '#36207e', '#6a3598', '#a04fa0', '#3b2270'], '#c46ab0'),
      0,
      (now) => ({
        x: MIDDLE,
        y: 406,
        alpha: during(now, 0, SECONDS - 0.05, 0.5),
      }),
    ),
    at(glow(900, '#ffc79a', 0.8), 0, (now) => ({
      x: MIDDLE,
      y: 330,
      scale: 0.3 + 0.7 * halo(now),
      alpha: 0.75 * halo(now) * (1 - part(now, END + 0.3, SECONDS - 0.1)),
    })),
    at(moon, 0.05, (now) => ({
      x: MIDDLE + 52 * (1 - halo(now)),
      y: blend(-90, 322, halo(now)),
      scale: blend(0.3, 1.42, halo(now)) * (1 + 0.015 * now),
      alpha: halo(now) > 0 ? 1 - part(now, END + 0.5, SECONDS - 0.1) : 0,
    })),
    at(rays('moonlight', 620, '#ffd9b0', 22), 0.05, (now) => ({
      x: MIDDLE,
      y: 322,
      turn: now * 7,
      alpha: 0.7 * during(now, 3, END + 0.5, 0.7),
    })),
    ...streaks(),
    at(ground(), 0.2, (now) => ({
      x: MIDDLE,
      y: 684 + height(now),
      alpha: height(now) < 500 ? during(now, 0, 3, 0.35) : 0,
    })),
    at(glow(420, '#ff9a5c', 0.9), 0.3, (now) => ({
      x: MIDDLE,
      y: 690 + height(now) * 0.6,
      scale: 0.8 + 0.1 * Math.sin(now * 43),
      alpha: during(now, LIT, 2.3, 0.35),
    })),
    at(flame, 0.3, fire),
    at(rocket, 0.3, flight),
    ...smoke,
    ...layers,
    ...motes('moon', 24, ['#ffe0a0', '#ffc0dc', '#e0dcff'], 3, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: THERE, end: END, gone: SECONDS, y: 646 }),
    ...title(at, '飞到月亮上', { from: 4.05, to: END, y: 748 }),
    ...Array.from({ length: 6 }, (_, i) =>
      glint(60 + 24 * (i % 2), [80 + i * 43, 734 + 14 * (i % 3)], 4.9 + i * 0.1, SECONDS),
    ),
    ...[
      [250, 250],
      [120, 300],
      [236, 420],
    ].map(([x = 0, y = 0], i) => glint(66, [x, y], 3.4 + i * 0.5, SECONDS)),
  ],
};
