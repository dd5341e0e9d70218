import { linear, radial, times } from '../drawing';
import { disc, icon, type Picture, type Pictures, picture, star, text, thing } from '../picture';

/** The metals of the first three places: light, dark, and what is written on them. */
const GOLD = ['#fff0b8', '#f2a93b', '#a5561a'] as const;
const SILVER = ['#f6f8ff', '#a9b6dc', '#5a6690'] as const;
const BRONZE = ['#ffe0c2', '#d98a5a', '#8a4526'] as const;
type Metal = readonly [light: string, dark: string, ink: string];

/** Around a portrait, which covers all but the rim. */
function ring(size: number, [light, dark]: Metal): Picture {
  const middle = size / 2;
  return picture(
    size,
    size,
    `<defs>${linear('ring', [light, dark, light], [1, 1])}</defs>${disc(middle, middle, middle, 'url(#ring)')}${disc(middle, middle, middle - 2, '#fff', 0.55)}`,
  );
}

/** The winner's podium. The name is written at its top. `foot`: of the number, where the page still shows the step. */
const step = (width: number, place: number, [, dark]: Metal, foot: number) =>
  picture(
    width,
    224,
    `<defs>${linear('face', [`${dark}/.95`, `${dark}/.6`, `${dark}/.1`])}${linear('edge', ['#ffffff/.9', '#ffffff/.2'])}</defs>
<path d="M0 14A14 14 0 0 1 14 0H${width - 14}A14 14 0 0 1 ${width} 14V224H0Z" fill="url(#face)"/><path d="M.6 20V14A13.4 13.4 0 0 1 14 .6H${width - 14}A13.4 13.4 0 0 1 ${width - 0.6} 14V20" fill="none" stroke="url(#edge)" stroke-width="1.2"/>
<g opacity=".6">${text(String(place), width / 2, foot, 40)}</g>`,
    2,
  );

/** Wings and a halo: the portrait is in the middle, 70 across. */
const angel = () => {
  const wing = `<path d="M36 78C14 76 2 58 3 34 12 44 20 46 28 46 20 40 16 32 16 22 26 32 34 36 42 38Z" fill="url(#wing)" stroke="#fff" stroke-width="1"/>`;
  return picture(
    140,
    140,
    `<defs>${linear('wing', ['#ffffff', '#ffd3e4'])}${linear('halo', ['#fff3b8', '#ffb938'], [1, 0])}</defs>${wing}<g transform="matrix(-1 0 0 1 140 0)">${wing}</g>
<circle cx="70" cy="72" r="38" fill="none" stroke="url(#halo)" stroke-width="3.6"/><ellipse cx="70" cy="24" rx="22" ry="6" fill="none" stroke="url(#halo)" stroke-width="4"/>${star(108, 104, 6, '#fff6cf')}${star(34, 106, 4.5, '#ffffff')}`,
  );
};

/** The portrait of a hidden user. */
const hidden = (width: number, height: number, ground: string, ink: string) =>
  picture(
    width,
    height,
    `<rect x="1" y="${height / 2 - 9}" width="${width - 2}" height="18" rx="9" fill="${ground}"/>${icon('mask-happy-fill', 13, ink, width / 2 - 31, height / 2 - 6.5)}${text('神秘守护', width / 2 + 7, height / 2 + 4, 11, ink, 600)}`,
  );

export const guards: Pictures = {
  guard_bg: picture(
    375,
    361,
    `<defs>${radial('glow', ['#fff1c9/.85', '#ffd3e0/.3', '#ffd3e0/0'])}</defs>${times(14, (i) => `<path transform="rotate(${i * 25.7} 187 150)" d="M187 150L168-220H206Z" fill="#fff" opacity=".07"/>`)}<circle cx="187.5" cy="150" r="190" fill="url(#glow)"/>
${disc(20, 300, 70, '#fff', 0.08)}${disc(350, 90, 46, '#fff', 0.1)}${star(58, 112, 8, '#fff')}${star(318, 128, 10, '#fff6cf')}${star(110, 84, 5, '#fff6cf')}${star(272, 92, 5, '#fff')}${star(24, 190, 5, '#fff')}${star(352, 214, 6, '#fff')}`,
    2,
  ),
  guard_first_circle: ring(86, GOLD),
  guard_second_circle: ring(64, SILVER),
  guard_third_circle: ring(64, BRONZE),
  guard_first_rank: step(97, 1, GOLD, 104),
  guard_second_rank: step(89, 2, SILVER, 86),
  guard_third_rank: step(89, 3, BRONZE, 82),
  guard_crown: picture(42, 42, `<g transform="rotate(24 21 21)">${thing('crown', 34, 4, 4)}</g>`),
  angel_avatar: angel(),
  hidden_guard_name_top: hidden(73, 38, 'rgba(255, 255, 255, 0.32)', '#ffffff'),
  hidden_guard_name: hidden(92.5, 20, '#f4ecf6', '#8d6f9c'),
};
