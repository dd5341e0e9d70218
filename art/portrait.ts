/*
 * Draws a person as an SVG string, with every choice taken from one generator seeded by gender and
 * seed. That generator is handed on from the colours to the backdrop, the clothes, the face and
 * the extras, so the number and order of draws are part of the result: one draw more or less
 * changes all that is chosen after it. A pose never adds or skips a draw, so the same seed and
 * gender keep their look from pose to pose while mouth, eyes and head move.
 */
import { linear, mix, pick, radial, seeded, times } from './drawing';
import { CROPPED, mensHair, womensHair } from './hair';

/**
 * Besides opening the seed, it selects the hair list and shifts the shapes of jaw, shoulders, eyes
 * and brows.
 */
export type Gender = 'f' | 'm';

/** Moves a face, for people who are seen speaking. */
interface Pose {
  /** 0 closed to 1 wide open. */
  mouth?: number;
  /**
   * Once a pose is given, this alone closes the eyes: left out, they are open even in a face that
   * would laugh without a pose.
   */
  blink?: boolean;
  /** How far the eyes look aside, up to 2 either way. */
  gaze?: number;
  /** Of the head, in degrees. */
  tilt?: number;
}

/**
 * People are picked from these lists by their seed, so adding, removing or reordering entries can
 * change people who exist already.
 */
const SKIN = ['#ffe3d3', '#ffdcc6', '#fbd3b8', '#f6c8a8', '#efba97', '#ffe0cc'];
const HAIR = ['#2a1d1c', '#1f1b24', '#3a2622', '#241f2b', '#4b3026', '#5f3d2c', '#7a4f38'];
/**
 * Pairs for the gradient behind the person. They are readonly, which is why the portrait spreads a
 * pair into a new array.
 */
const BACKS = [
  ['#ffd3e0', '#ff8fb1'],
  ['#d6e4ff', '#8fb1ff'],
  ['#ffe9c7', '#ffb37a'],
  ['#d9f5e5', '#7fd1ae'],
  ['#eadcff', '#b08cff'],
  ['#cdeff7', '#6cc0dc'],
  ['#fde2d2', '#e79a84'],
  ['#e8ecf3', '#a4b2c8'],
  ['#fff3c4', '#f6c453'],
  ['#e3f0d3', '#9cc27a'],
] as const;
/**
 * The stripes in the clothes compare with '#ffffff' letter by letter, so white has to keep this
 * spelling.
 */
const CLOTHES = [
  '#ffffff',
  '#2f3b57',
  '#ff7d9c',
  '#f3c76b',
  '#6f8fe8',
  '#7fc4ab',
  '#40404a',
  '#c8b6f2',
  '#e9664f',
  '#8a5a44',
  '#f4e6d4',
];
const LINE = '#2b1b1b';

/** The portrait of a sample person, 200 wide and high. It shows no real person. */
export function portrait(seed: string, gender: Gender, pose?: Pose): string {
  // The gender is a single letter in front, so the same seed gives a woman and a man separate
  // sequences.
  const random = seeded(`${gender}${seed}`);
  const woman = gender === 'f';
  const skin = pick(random, SKIN);
  const hair = pick(random, HAIR);
  const cloth = pick(random, CLOTHES);
  const back = pick(random, BACKS);
  // A woman takes no draw here; a man takes one and wears a cap in about one case in ten.
  const cap = !woman && random() < 0.1;
  // The rear part goes behind the clothes and the front part over the face. A cap needs cropped
  // hair, so nothing is picked for it.
  const [rear, front] = cap ? CROPPED : pick(random, woman ? womensHair : mensHair);
  const shade = mix(skin, '#c0604a', 0.28);
  // From -4 to 4; the outline below uses it whole, halved and by thirds, so the cheeks move more
  // than the chin.
  const jaw = (random() - 0.5) * 8;
  // Both halves mirror each other about x = 100. For a woman with a jaw of 3 the lower control
  // points lie at 119.5 and 80.5, and the chin at 139. A change on one side needs its counterpart
  // on the other.
  const face = `M63 84C62 50 138 50 137 84C138 ${(woman ? 112 : 118) + jaw} ${(woman ? 118 : 122) + jaw / 2} ${137 + jaw / 3} 100 ${138 + jaw / 3}C${(woman ? 82 : 78) - jaw / 2} ${137 + jaw / 3} 62 ${(woman ? 112 : 118) + jaw} 63 84Z`;

  // The helpers draw random numbers as the template is read from left to right, so moving a part
  // changes people as well as layers. The head is split into two groups because the clothes lie
  // between rear hair and face; both turn about 100, 200 and must share the tilt.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200"><defs>
${linear('back', [...back], [0.6, 1])}${linear('cloth', [mix(cloth, '#ffffff', 0.12), mix(cloth, '#3a2a4a', 0.2)])}
<linearGradient id="hair" x2=".3" y2="1"><stop stop-color="${mix(hair, '#ffffff', 0.24)}"/><stop offset=".42" stop-color="${hair}"/></linearGradient>
<radialGradient id="skin" cx=".42" cy=".35" r=".8"><stop stop-color="${mix(skin, '#ffffff', 0.35)}"/><stop offset=".6" stop-color="${skin}"/><stop offset="1" stop-color="${shade}"/></radialGradient>
${radial('blush', ['#ff6b7d/.5', '#ff6b7d/0'])}<clipPath id="face"><path d="${face}"/></clipPath></defs>
<rect width="200" height="200" fill="url(#back)"/>${backdrop(random)}
<g transform="rotate(${pose?.tilt ?? 0} 100 200)"><path d="${rear}" fill="url(#hair)"/></g>
${clothes(random, woman, cloth, skin, shade)}
<g transform="rotate(${pose?.tilt ?? 0} 100 200)">
<ellipse cx="63" cy="97" rx="5.5" ry="9" fill="${shade}"/><ellipse cx="137" cy="97" rx="5.5" ry="9" fill="${shade}"/>
<path d="${face}" fill="url(#skin)"/>
<g clip-path="url(#face)"><path d="${front}" transform="translate(0 4)" fill="${mix(shade, '#7a3a2c', 0.3)}" opacity=".35"/></g>
${features(random, woman, skin, hair, pose)}
<path d="${front}" fill="url(#hair)"/>${cap ? capOf(cloth) : extras(random, woman, cloth)}</g></svg>`;
}

function backdrop(random: () => number): string {
  const kind = random();
  // The bounds give shares of 14, 14, 12 and 60 percent. The kinds use up different numbers of
  // draws, so shifting a bound also changes the clothes and face of those it moves.
  if (kind < 0.14)
    return `<circle cx="${40 + random() * 120}" cy="46" r="22" fill="#fff" opacity=".5"/><path d="M0 128Q50 108 100 124T200 116V200H0Z" fill="#fff" opacity=".22"/><path d="M0 148Q60 132 110 146T200 140V200H0Z" fill="#fff" opacity=".22"/>`;
  if (kind < 0.28)
    return times(7, (i) => {
      // From 50 to 120. The bar is 40 longer than this and ends at 200: a height of 60 starts at
      // 100 and is 100 long.
      const height = 50 + random() * 70;
      return `<rect x="${i * 30 - 4}" y="${200 - height - 40}" width="26" height="${height + 40}" rx="3" fill="#fff" opacity="${0.12 + random() * 0.14}"/>`;
    });
  if (kind < 0.4)
    return `<g fill="none" stroke="#fff" stroke-width="5" opacity=".35"><rect x="16" y="14" width="76" height="110" rx="6"/><rect x="108" y="14" width="76" height="110" rx="6"/><path d="M16 68H92M108 68H184"/></g>`;
  return times(
    7,
    () =>
      `<circle cx="${random() * 200}" cy="${random() * 150}" r="${8 + random() * 26}" fill="#fff" opacity="${0.08 + random() * 0.14}"/>`,
  );
}

function clothes(random: () => number, woman: boolean, cloth: string, skin: string, shade: string): string {
  // The shaded neck comes first and the lit skin over it. The curve reaches halfway to its control
  // point: 168 ends the skin at 160 in the middle.
  const neck = (low: number) =>
    `<path d="M86 118V152Q100 ${low} 114 152V118Z" fill="${shade}"/><path d="M87 132Q100 148 113 132L114 152Q100 ${low} 86 152Z" fill="${skin}"/>`;
  // Both run to 204, past the edge at 200, so no gap shows below. The neckline, 86 to 114, is the
  // same, which lets one neck fit both.
  const body = woman
    ? 'M34 204C38 168 70 160 86 153H114C130 160 162 168 166 204Z'
    : 'M22 204C26 168 70 160 86 153H114C130 160 174 168 178 204Z';
  const top = `<path d="${body}" fill="url(#cloth)"/>`;
  const light = mix(cloth, '#ffffff', 0.4);
  const dark = mix(cloth, '#2a2036', 0.3);
  // A whole number from 0 to 5; 5 has no branch of its own and falls through to the plain top.
  const kind = Math.floor(random() * 6);
  if (kind === 0)
    return `${top}${neck(168)}<path d="M86 149L73 160L92 179L100 166ZM114 149L127 160L108 179L100 166Z" fill="${light}"/>`;
  if (kind === 1)
    return `${top}${neck(160)}<path d="M84 140Q100 152 116 140L119 158Q100 172 81 158Z" fill="${light}"/><path d="M81 158Q100 172 119 158" stroke="${dark}" stroke-opacity=".3" stroke-width="1.5" fill="none"/>`;
  if (kind === 2 && !woman)
    return `${top}<path d="M84 152L100 200L116 152Z" fill="#fff"/>${neck(162)}<path d="M96 166H104L107 200H93Z" fill="${mix(cloth, '#c0304a', 0.7)}"/><path d="M84 150L66 164L84 176L96 204H82ZM116 150L134 164L116 176L104 204H118Z" fill="${dark}"/>`;
  // Reached by women alone, as the branch above takes the men. It leaves out the common body and
  // lays skin for the shoulders first.
  if (kind === 2)
    return `<path d="M44 204C48 172 74 162 86 153H114C126 162 152 172 156 204Z" fill="${skin}"/><path d="M52 204C54 188 58 178 66 172Q100 204 134 172C142 178 146 188 148 204Z" fill="url(#cloth)"/>${neck(172)}`;
  if (kind === 3)
    return `${top}${neck(164)}<path d="M80 152Q60 160 62 172Q82 190 100 182Q118 190 138 172Q140 160 120 152Q116 172 100 172Q84 172 80 152Z" fill="${dark}"/><path d="M90 180V198M110 180V198" stroke="${light}" stroke-width="2.5" stroke-linecap="round"/>`;
  // White mixed with white would leave the stripes invisible, so white cloth gets blue ones. The
  // clip keeps them off the backdrop.
  if (kind === 4)
    return `<clipPath id="body"><path d="${body}"/></clipPath>${top}<g clip-path="url(#body)" stroke="${cloth === '#ffffff' ? '#6f8fe8' : light}" stroke-width="5" opacity=".75">${times(3, (i) => `<path d="M10 ${168 + i * 11}H190"/>`)}</g>${neck(168)}`;
  return `${top}${neck(170)}`;
}

function features(random: () => number, woman: boolean, skin: string, hair: string, pose?: Pose): string {
  // The same mix as in the portrait, whose ears and neck use it; change both together.
  const shade = mix(skin, '#c0604a', 0.28);
  const lip = woman ? pick(random, ['#d8475f', '#e2566a', '#c93f52', '#e0705f']) : '#c46a5c';
  const laughing = random() > 0.8;
  const smile = random();
  const size = 0.92 + random() * 0.2;
  // From -0.96 to 1.44. A positive value lifts the outer corner of the eye by that much and the
  // brow by half.
  const slant = (random() - 0.4) * 2.4;
  const brows = (woman ? 1.9 : 3) + random() * 0.9;
  // Laughing is drawn even when a pose overrides it, which keeps the later draws in place.
  const closed = pose ? pose.blink : laughing;
  const iris = pick(random, ['#3b2420', '#4a2c22', '#2b2226']);

  // The side is -1 for the eye at 84 and 1 for the one at 116, so the outer corners fall at 76.4
  // and 123.6.
  const eye = (x: number, side: number) => {
    if (closed)
      return `<path d="M${x - 7} 93Q${x} 86 ${x + 7} 93" stroke="${LINE}" stroke-width="2.4" fill="none" stroke-linecap="round"/>`;
    // Nothing clips the iris to the white: at a gaze of 2 a man's reaches 84 + 2 + 4 = 90, and the
    // white ends at 90.6.
    const at = x + (pose?.gaze ?? 0);
    const outer = x + side * 7.6;
    const lash = woman
      ? `<path d="M${outer} ${91 - slant}L${outer + side * 3} ${88.6 - slant}" stroke="${LINE}" stroke-width="1.8" stroke-linecap="round"/>`
      : '';
    // Moving to the origin, scaling and moving back keeps the eye's centre in place whatever its
    // size.
    return `<g transform="translate(${x} 92)scale(${size})translate(${-x} -92)"><ellipse cx="${x}" cy="92" rx="6.6" ry="${woman ? 5.4 : 4.4}" fill="#fff"/><circle cx="${at}" cy="92" r="${woman ? 4.7 : 4}" fill="${iris}"/><circle cx="${at}" cy="92" r="2.2" fill="#120a0a"/><circle cx="${at + 1.6}" cy="90.2" r="1.5" fill="#fff"/><path d="M${x - side * 7.6} 91.4Q${x} ${woman ? 83.4 : 85.4} ${outer} ${91 - slant}" stroke="${LINE}" stroke-width="${woman ? 2.3 : 1.8}" fill="none" stroke-linecap="round"/>${lash}</g>`;
  };
  const brow = (x: number, side: number) =>
    `<path d="M${x + side * 8} ${80 - slant / 2}Q${x} ${75.6 - slant / 2} ${x - side * 8} 79.8" stroke="${mix(hair, '#6b4a3c', 0.25)}" stroke-width="${brows}" fill="none" stroke-linecap="round"/>`;
  // The clip path is defined by the portrait, so this markup works only inside it.
  const beard =
    !woman && random() < 0.22
      ? `<g clip-path="url(#face)"><path d="M60 104Q74 112 84 112Q100 106 116 112Q126 112 140 104V144H60Z" fill="${mix(hair, '#8a5a44', 0.5)}" opacity=".15"/></g>`
      : '';
  // The side is drawn only when there is a mole.
  const mole = random() < 0.12 ? `<circle cx="${random() < 0.5 ? 86 : 113}" cy="112" r="1.2" fill="#5a3028"/>` : '';

  return `${beard}<ellipse cx="77" cy="107" rx="11" ry="7" fill="url(#blush)" opacity="${woman ? 1 : 0.5}"/><ellipse cx="123" cy="107" rx="11" ry="7" fill="url(#blush)" opacity="${woman ? 1 : 0.5}"/>
${eye(84, -1)}${eye(116, 1)}${brow(84, -1)}${brow(116, 1)}
<path d="M99 96Q96 105 98.5 107.5Q100 108.5 102 107.5" stroke="${mix(shade, '#8a4433', 0.35)}" stroke-width="1.5" fill="none" stroke-linecap="round"/>${mouth(lip, smile, pose?.mouth)}${mole}`;
}

function mouth(lip: string, smile: number, open?: number): string {
  // Compared with undefined because 0 is a real value, a closed mouth 9 by 1.6 in radius; 1 gives
  // 7 by 7.6. Either way the smile is ignored.
  if (open !== undefined)
    return `<ellipse cx="100" cy="120" rx="${9 - 2 * open}" ry="${1.6 + 6 * open}" fill="#5a1020" stroke="${lip}" stroke-width="2.4"/>`;
  if (smile > 0.5)
    return `<path d="M88.5 115.5Q100 119 111.5 115.5Q108 128 100 128Q92 128 88.5 115.5Z" fill="${lip}"/><path d="M91 117Q100 119.5 109 117L107.3 120.5Q100 122.5 92.7 120.5Z" fill="#fff"/>`;
  if (smile > 0.25)
    return `<path d="M89.5 117Q100 126 110.5 117" stroke="${lip}" stroke-width="3" fill="none" stroke-linecap="round"/>`;
  return `<path d="M91 118Q96 115.5 100 117.2Q104 115.5 109 118Q100 126 91 118Z" fill="${lip}"/><path d="M89.5 117.3Q100 121.5 110.5 117.3" stroke="${mix(lip, '#5a1020', 0.45)}" stroke-width="1.1" fill="none" stroke-linecap="round"/>`;
}

function extras(random: () => number, woman: boolean, cloth: string): string {
  // One draw decides, so nobody gets two extras. Between 0.2 and 0.94 a man gets none, as those
  // branches ask for a woman.
  const kind = random();
  const accent = mix(cloth, '#ff5a86', 0.5);
  if (kind < 0.1)
    return `<g fill="#fff" fill-opacity=".14" stroke="#3a3440" stroke-width="2"><circle cx="84" cy="93" r="11.5"/><circle cx="116" cy="93" r="11.5"/><path d="M95.5 91Q100 88 104.5 91" fill="none"/></g>`;
  if (kind < 0.2)
    return `<g fill="#fff" fill-opacity=".12" stroke="#26222c" stroke-width="2.6"><rect x="72" y="84" width="24" height="17" rx="5"/><rect x="104" y="84" width="24" height="17" rx="5"/><path d="M96 90Q100 88 104 90" fill="none"/></g>`;
  if (woman && kind < 0.34)
    return '<circle cx="62" cy="109" r="2.8" fill="#fff6e0" stroke="#e2b04a"/><circle cx="138" cy="109" r="2.8" fill="#fff6e0" stroke="#e2b04a"/>';
  if (woman && kind < 0.44)
    return `<path d="M60 66Q100 26 140 66" stroke="${accent}" stroke-width="6" fill="none" stroke-linecap="round"/>`;
  if (woman && kind < 0.52)
    return `<g transform="translate(132 52)rotate(24)" fill="${accent}"><path d="M0 0L-15 -9Q-19 0 -15 9ZM0 0L15 -9Q19 0 15 9Z"/><circle r="4.5" fill="${mix(accent, '#ffffff', 0.4)}"/></g>`;
  if (kind > 0.94)
    return `<path d="M56 92C50 18 150 18 144 92" stroke="#34303c" stroke-width="5" fill="none"/><rect x="49" y="82" width="14" height="28" rx="7" fill="${accent}"/><rect x="137" y="82" width="14" height="28" rx="7" fill="${accent}"/>`;
  return '';
}

function capOf(cloth: string): string {
  // The peak is darkened once more from this colour, so it stands out from the crown on any cloth.
  const crown = mix(cloth, '#2a2036', 0.35);
  return `<path d="M56 68C54 34 76 23 100 23C124 23 146 34 144 68Q100 54 56 68Z" fill="${crown}"/><path d="M54 69Q100 50 146 69Q152 77 140 77Q100 64 60 77Q48 77 54 69Z" fill="${mix(crown, '#2a2036', 0.35)}"/>`;
}
