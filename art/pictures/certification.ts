import { linear, radial } from '../drawing';
import { disc, icon, line, PINK, type Pictures, picture, star, thing } from '../picture';

/** What a certificate is good for. */
const gain = (object: string, ground: string) =>
  picture(52, 52, `${disc(26, 26, 26, ground)}${thing(object, 30, 11, 11)}`);
const [GREEN, ROSY] = ['#e2f8ec', '#ffe9ef'];

/** A shield with a tick, about a middle. */
const shield = (x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y})scale(${scale})"><path d="M0-50C16-38 30-34 42-33V2C42 26 24 42 0 52-24 42-42 26-42 2V-33C-30-34-16-38 0-50Z" fill="url(#shield)"/><path d="M0-50C16-38 30-34 42-33V2C42 26 24 42 0 52Z" fill="#fff" opacity=".14"/>${line('M-18 1L-5 14L19-12', '#fff', 8)}</g>`;

/** The certification of names and portraits. */
export const certification: Pictures = {
  base_assest_head: picture(52, 52, `${disc(26, 26, 26, GREEN)}${icon('seal-check-fill', 32, '#34b386', 10, 10)}`),
  base_attest_friend: gain('handshake', GREEN),
  base_attest_recommend: gain('rocket', GREEN),
  high_attest_head: gain('identification-card', ROSY),
  high_attest_friend: gain('eyes', ROSY),
  high_attest_recommend: gain('bouquet', ROSY),

  attest_shield: picture(
    220,
    170,
    `<defs>${linear('shield', ['#ff9fbd', PINK], [0.6, 1])}${radial('glow', ['#ffc6d8/.9', '#ffc6d8/0'])}</defs><circle cx="110" cy="85" r="85" fill="url(#glow)"/>${disc(110, 85, 62, '#ffffff', 0.55)}${shield(110, 85, 0.98)}${star(36, 52, 8, '#ffffff')}${star(186, 44, 6, '#ff9fbd')}${star(178, 128, 7, '#ffffff')}${star(48, 122, 5, '#c3aeff')}`,
  ),
  face_verify_banner: picture(
    343,
    200,
    `<defs>${linear('sky', ['#ff8fb4', '#ff6f9c', '#a98bff'], [1, 0.8])}${linear('shield', ['#ffd27a', '#ff9a3d'], [0.5, 1])}${radial('light', ['#ffffff/.45', '#ffffff/0'])}<clipPath id="shape"><rect width="343" height="200" rx="20"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="343" height="200" fill="url(#sky)"/><circle cx="171.500" cy="100" r="130" fill="url(#light)"/>${disc(26, 176, 70, '#ffffff', 0.1)}${disc(326, 16, 76, '#ffffff', 0.12)}</g>
${disc(171.5, 100, 62, '#ffffff', 0.9)}${icon('user-fill', 84, '#ff9fbd', 129.5, 58)}
${line('M107 68V48A10 10 0 0 1 117 38H137', '#ffffff', 5)}${line('M236 68V48A10 10 0 0 0 226 38H206', '#ffffff', 5)}${line('M107 132V152A10 10 0 0 0 117 162H137', '#ffffff', 5)}${line('M236 132V152A10 10 0 0 1 226 162H206', '#ffffff', 5)}
${shield(216, 138, 0.36)}${thing('two-hearts', 34, 40, 60)}${thing('sparkles', 28, 276, 104)}${star(70, 132, 6, '#ffffff')}${star(276, 62, 7, '#fff3b8')}`,
    2,
  ),

  /** Agreed to, or chosen. */
  checkbox_checked: picture(
    20,
    20,
    `${disc(10, 10, 10, PINK)}${line('M5.700 10.400L8.800 13.400L14.400 7.300', '#fff', 2.2)}`,
  ),
  checkbox_normal: picture(
    20,
    20,
    '<circle cx="10" cy="10" r="9.200" fill="none" stroke="#cfc8d8" stroke-width="1.600"/>',
  ),
};
