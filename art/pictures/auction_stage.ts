import { linear, radial, seeded, times } from '../drawing';
import { letter, rays } from '../effects/stage';
import { disc, icon, type Pictures, picture, star, text } from '../picture';
import { coin } from './bidding';

/** Marquee lights: places on the edge of a rounded box, evenly spread from its upper left. */
export function edge(width: number, height: number, radius: number, count: number): [x: number, y: number][] {
  const [across, down, turn] = [width - 2 * radius, height - 2 * radius, (Math.PI / 2) * radius];
  const sides = [across, turn, down, turn, across, turn, down, turn];
  const corners = [
    [width - radius, radius, -90],
    [width - radius, height - radius, 0],
    [radius, height - radius, 90],
    [radius, radius, 180],
  ] as const;
  const at = (way: number): [number, number] => {
    let rest = way;
    let side = 0;
    for (; rest > (sides[side] ?? 0) && side < 7; side++) rest -= sides[side] ?? 0;
    const [x, y, from] = corners[Math.floor(side / 2)] ?? corners[0];
    if (side % 2) {
      const angle = ((from + (rest / turn) * 90) * Math.PI) / 180;
      return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)];
    }
    return [
      [radius + rest, 0],
      [width, radius + rest],
      [width - radius - rest, height],
      [0, height - radius - rest],
    ][side / 2] as [number, number];
  };
  const whole = 2 * (across + down) + 4 * turn;
  return Array.from({ length: count }, (_, i) => at((i * whole) / count));
}

const bulb = ([x, y]: readonly [number, number], size: number, colour: string) =>
  `${disc(x, y, size * 2.1, colour, 0.28)}${disc(x, y, size, '#fffdf2')}`;

const GOLD = ['#fff3c4', '#ffc95a', '#e0892a', '#ffe08a'];

/** Where the wish is shown: light from above on a round podium. */
const podium = `<defs>${linear('beam', ['#ffe9c2/.42', '#ffb7d5/.1', '#ffb7d5/0'])}${linear('top', ['#b8479a', '#6b2078'])}${linear('side', ['#ff8fc0/.9', '#4a1460'])}${radial('pool', ['#ffe2b0/.75', '#ff9fc4/.25', '#ff9fc4/0'])}</defs>
<path d="M52 0h26L214 140H112Z" fill="url(#beam)"/><path d="M303 0h-26L141 140H243Z" fill="url(#beam)"/>
<ellipse cx="177.500" cy="134" rx="132" ry="11" fill="url(#side)" opacity=".6"/><ellipse cx="177.500" cy="130" rx="132" ry="11" fill="url(#top)" stroke="#ffd98a" stroke-opacity=".55" stroke-width=".8"/>
<ellipse cx="177.500" cy="126" rx="104" ry="8" fill="url(#side)"/><ellipse cx="177.500" cy="123" rx="104" ry="8" fill="url(#top)" stroke="#ffd98a" stroke-width=".8"/><ellipse cx="177.500" cy="123" rx="96" ry="7" fill="url(#pool)"/>
${star(70, 58, 5, '#ffe9c2')}${star(286, 36, 4, '#ffd1e6')}${star(92, 92, 3, '#ffd1e6')}${star(268, 84, 5, '#ffe9c2')}`;

/** A frame of lights that nothing has to fill. */
const marquee = `<defs>${linear('gold', GOLD, [1, 1])}${linear('inside', ['#5a1f66', '#2b0f3c'])}</defs><rect x="4" y="4" width="132" height="112" rx="20" fill="url(#inside)" stroke="url(#gold)" stroke-width="7"/><rect x="7.800" y="7.800" width="124.400" height="104.400" rx="16.500" fill="none" stroke="#7a3a12" stroke-opacity=".55" stroke-width=".8"/><g transform="translate(4 4)">${edge(
  132,
  112,
  20,
  32,
)
  .map((place, i) => bulb(place, i % 2 ? 1.5 : 1.9, '#fff0b0'))
  .join('')}</g>`;

const ribbon = `<defs>${linear('gold', ['#fff0b8', '#ffca5e', '#f0983a'])}${linear('shine', ['#fff/.7', '#fff/0'])}</defs><path d="M0 6H20V26H0L7 16Z" fill="#a8501a"/><path d="M170 6H150V26H170L163 16Z" fill="#a8501a"/><rect x="10" y="1" width="150" height="22" rx="7" fill="url(#gold)"/><rect x="12" y="2" width="146" height="9" rx="5" fill="url(#shine)"/><rect x="12.500" y="3.500" width="145" height="17" rx="5" fill="none" stroke="#a8501a" stroke-opacity=".4" stroke-width=".7"/>`;

/** What the first, second and third place are made of: light, middle, dark. */
const METALS = [
  ['#fff2b8', '#ffc341', '#d9781c'],
  ['#ffffff', '#c3cdea', '#7d88b5'],
  ['#ffe0c6', '#e89a66', '#a3532c'],
] as const;
type Metal = (typeof METALS)[number];

const ring = ([light, middle, dark]: Metal) =>
  picture(
    62,
    62,
    `<defs>${linear('metal', [light, middle, dark, light], [1, 1])}${radial('shade', ['#4a1a5c', '#2b0f3c'])}</defs><circle cx="31" cy="31" r="28.500" fill="url(#shade)" stroke="url(#metal)" stroke-width="3.400"/><circle cx="31" cy="31" r="26.300" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width=".7"/>`,
  );

const crown = ([light, middle, dark]: Metal, place: number) =>
  picture(
    30,
    23,
    `<defs>${linear('metal', [light, middle, dark])}</defs><path d="M3 7.500L9 11.500 15 2.500 21 11.500 27 7.500 24.800 20.500Q15 23 5.200 20.500Z" fill="url(#metal)" stroke="#fff" stroke-opacity=".7" stroke-width=".8" stroke-linejoin="round"/>${disc(3, 6.5, 1.7, light)}${disc(15, 2.4, 1.9, light)}${disc(27, 6.5, 1.7, light)}${text(String(place), 15, 19.6, 9.5, '#4a1a2c', 900)}`,
  );

const follower = (place: number) =>
  picture(
    16,
    12,
    `<defs>${linear('plate', ['#a07be8', '#6b45c4'])}</defs><rect width="16" height="12" rx="6" fill="url(#plate)"/>${text(String(place), 8, 9.3, 9, '#ffffff', 700)}`,
  );

/** The name of a part of the stage, on a tab at the edge of the screen. */
const label = (words: string, symbol: string) =>
  picture(
    18,
    60,
    `<defs>${linear('tag', ['#ffc24d', '#ff6f9e'])}</defs><path d="M0 0H10A8 8 0 0 1 18 8V52A8 8 0 0 1 10 60H0Z" fill="url(#tag)" opacity=".92"/>${icon(symbol, 12, '#ffffff', 3, 5)}${[...words].map((character, i) => text(character, 9, 29 + i * 12.5, 10.5)).join('')}`,
  );

const plate = picture(
  96,
  76,
  `<defs>${linear('velvet', ['#ff8fc0/.2', '#ffffff/.05'])}${linear('rim', ['#ffd98a/.6', '#ffd98a/0'])}</defs><rect x=".5" y="18.500" width="95" height="57" rx="14" fill="url(#velvet)" stroke="url(#rim)"/>`,
);

const seat = (size: number, inside = '') => {
  const middle = size / 2;
  return picture(
    size,
    size,
    `<defs>${radial('seat', ['#ffffff/.1', '#ffffff/.2'])}${linear('rim', ['#ffd98a/.8', '#ffd98a/.15'])}</defs><circle cx="${middle}" cy="${middle}" r="${middle - 0.8}" fill="url(#seat)" stroke="url(#rim)" stroke-width="1.200"/>${inside}`,
  );
};

const small = (name: string, colour = '#ffffff') => picture(20, 20, icon(name, 20, colour));

/** Golden letters, one beside the other. */
const golden = (words: string, size: number, width: number, height: number) =>
  picture(
    width,
    height,
    [...words]
      .map((character, i) => {
        const { body, width: box } = letter(character, size);
        const left = width / 2 + (i - (words.length - 1) / 2) * size * 1.1 - box / 2;
        const own = body.replace(/(id="|url\(#)/g, `$1l${i}-`);
        return `<g transform="translate(${left} ${height / 2 - box / 2})">${own}</g>`;
      })
      .join(''),
  );

const confetti = (seed: string, count: number) => {
  const random = seeded(seed);
  const colours = ['#ffd25a', '#ff7ab8', '#8fd0ff', '#b79cff', '#ffffff'];
  return times(count, (i) => {
    const angle = random() * 2 * Math.PI;
    const far = 130 + random() * 52;
    const [x, y] = [187 + Math.cos(angle) * far, 160 + Math.sin(angle) * far * 0.86];
    return `<rect x="${x}" y="${y}" width="${3 + random() * 4}" height="${6 + random() * 4}" rx="1" fill="${colours[i % 5]}" opacity="${0.6 + random() * 0.4}" transform="rotate(${random() * 180} ${x} ${y})"/>`;
  });
};

/** A wish is sold: two portraits and what was paid stand on it. */
const sold = picture(
  375,
  375,
  `<defs>${linear('gold', GOLD, [1, 1])}${linear('velvet', ['#d2245f', '#8a1452', '#5a0f48'])}${radial('light', ['#ffd98a/.55', '#ffd98a/0'])}${linear('band', ['#fff0b8', '#ffc24d', '#f0913a'])}</defs>${confetti('sold', 44)}<rect x="46" y="62" width="283" height="194" rx="26" fill="url(#velvet)" stroke="url(#gold)" stroke-width="6"/><ellipse cx="187" cy="120" rx="126" ry="54" fill="url(#light)"/><g transform="translate(46 62)">${edge(
    283,
    194,
    26,
    44,
  )
    .map((place, i) => bulb(place, i % 2 ? 1.5 : 2, '#fff0b0'))
    .join(
      '',
    )}</g><path d="M92 246H72L80 261 72 276H104Z" fill="#a8501a"/><path d="M283 246H303L295 261 303 276H271Z" fill="#a8501a"/><rect x="92" y="238" width="191" height="36" rx="11" fill="url(#band)" stroke="#fff" stroke-opacity=".7"/>${text('心愿达成', 187.5, 263.5, 21, '#8a1a2c', 900)}`,
  2,
);

/** Nobody has bid: the hammer rests. */
const passedIn = picture(
  375,
  375,
  `<defs>${linear('night', ['#3d4f8f', '#28305f', '#1d2248'])}${linear('rim', ['#c3cdea/.9', '#c3cdea/.15'])}${radial('moon', ['#c3cdea/.35', '#c3cdea/0'])}</defs><rect x="62" y="28" width="251" height="172" rx="26" fill="url(#night)" stroke="url(#rim)" stroke-width="2"/><ellipse cx="187" cy="82" rx="110" ry="52" fill="url(#moon)"/>${icon('gavel-fill', 44, '#8f9cd0', 165, 134)}${star(104, 68, 5, '#c3cdea')}${star(276, 84, 4, '#c3cdea')}${star(120, 160, 4, '#8f9cd0')}${star(262, 158, 5, '#8f9cd0')}`,
  2,
);

/** Lights of a bidder, from the first to the brightest. */
export const LIGHTS = ['#7fd0ff', '#b79cff', '#ff7ab8', '#ffcf4a'] as const;
export const LIGHT = { width: 108, height: 110, radius: 19, bulbs: [16, 20, 24, 30] };

const lit = (level: number) => {
  const { width, height, radius, bulbs } = LIGHT;
  const colour = LIGHTS[level] ?? LIGHTS[0];
  const [w, h] = [width - 12, height - 12];
  return picture(
    width,
    height,
    `<defs><filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="2.600"/></filter>${linear('rim', ['#ffffff', colour, colour])}</defs><rect x="6" y="6" width="${w}" height="${h}" rx="${radius}" fill="none" stroke="${colour}" stroke-width="5" filter="url(#soft)" opacity=".8"/><rect x="6" y="6" width="${w}" height="${h}" rx="${radius}" fill="none" stroke="url(#rim)" stroke-width="2"/><g transform="translate(6 6)">${edge(
      w,
      h,
      radius,
      bulbs[level] ?? 16,
    )
      .map((place) => bulb(place, 1.3, colour))
      .join('')}</g>`,
  );
};

/** The stage of a wish auction, and how its rounds end. */
export const auctionStage: Pictures = {
  auction_info_seat_bg: picture(355, 146, podium, 2),
  auction_info_avatar_bg: picture(140, 120, marquee),
  auction_info_bg: picture(170, 27, ribbon),
  auction_notice_icon: coin('megaphone-fill', 34, ['#ff9fc4', '#c43a8f']),
  auction_notice_check: picture(14, 14, icon('check-circle-fill', 14, '#ff3f74')),
  auction_rank_tip: label('心愿榜', 'trophy-fill'),
  auction_guest_tips: label('贵宾席', 'crown-fill'),
  ...Object.fromEntries(
    METALS.flatMap((metal, i) => [
      [`auction_avatar_bg_${i + 1}`, ring(metal)],
      [`auction_rank_tips_${i + 1}`, crown(metal, i + 1)],
    ]),
  ),
  auction_rank_tips_4: follower(4),
  auction_rank_tips_5: follower(5),
  auction_rank_tips_6: follower(6),
  auction_guest_seat_bg: plate,
  auction_guest_avatar_bg: seat(46, icon('armchair-fill', 22, '#ffd9ec', 12, 12)),
  auction_seat_bg: seat(44),
  auction_guest_lock_icon: small('lock-simple-fill', '#ffd98a'),
  auction_guest_hint_icon: small('microphone-stage-fill', '#cbb8d8'),
  auction_guest_hint_icon_2: small('hand-tap-fill', '#ffd98a'),
  auction_countdown_3: golden('3', 110, 200, 200),
  auction_countdown_2: golden('2', 110, 200, 200),
  auction_countdown_1: golden('1', 110, 200, 200),
  auction_vol_ray_bg: picture(375, 375, rays('sold', 375, '#ffd98a', 22).body, 1),
  auction_vol_bg: sold,
  auction_vol_error_bg: passedIn,
  auction_reward_bg: picture(
    340,
    340,
    `<defs>${radial('halo', ['#ffe9b0/.9', '#ffb45c/.4', '#ff7ab8/.12', '#ff7ab8/0'])}</defs><circle cx="170" cy="170" r="170" fill="url(#halo)"/>${rays('reward', 340, '#fff0c4', 20).body}`,
    1,
  ),
  auction_reward_text: golden('恭喜获奖', 40, 240, 72),
  auction_light_1: lit(0),
  auction_light_2: lit(1),
  auction_light_3: lit(2),
  auction_light_4: lit(3),
};
