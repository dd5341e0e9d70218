/*
 * Supplies backdrop drawings as SVG text: night() builds a full-screen starry sky from a seed and
 * colours, and moon is a ready-made disc whose lower part thins into haze.
 */
import { linear, radial, seeded, times } from '../drawing';
import { type Drawing, SCREEN, wide } from './stage';

/** A sky from its height to the horizon, with stars, and a glow where the sun has set. It fades at its upper edge. */
export const night = (seed: string, colours: string[], dusk: string): Drawing => {
  const random = seeded(seed);
  const star = () => {
    // The power of 1.5 gathers stars towards the top. At the lowest, 430, the factor 1 - y / 470
    // still leaves about 0.085, so opacity never turns negative.
    const y = random() ** 1.5 * 430;
    return `<circle cx="${random() * 375}" cy="${y}" r="${0.35 + random() ** 4 * 1.3}" fill="#fff" opacity="${(0.35 + 0.65 * random()) * (1 - y / 470)}"/>`;
  };
  // The first of the fourteen mask stops is white at 0.4, the rest are solid; this softens the
  // upper edge alone.
  return wide({
    body: `<defs>${linear('sky', colours)}${linear('edge', ['#fff/.4', ...Array(13).fill('#fff')])}<mask id="soft"><rect width="375" height="812" fill="url(#edge)"/></mask>${radial('dusk', [`${dusk}/.75`, `${dusk}/.3`, `${dusk}/0`])}</defs><g mask="url(#soft)"><rect width="375" height="812" fill="url(#sky)"/><circle cx="200" cy="330" r="260" fill="url(#dusk)"/>${times(170, star)}</g>`,
    ...SCREEN,
    dots: 1.4,
  });
};

export const moon: Drawing = {
  body: `<defs>${radial('moon', ['#fff6df', '#ffe2bf', '#ffbfa2', '#f58f98'], [0.4, 0.3, 0.8])}${linear('haze', ['#fff', '#fff', '#fff/.1'])}<mask id="hazy"><rect width="260" height="260" fill="url(#haze)"/></mask><filter id="blur"><feGaussianBlur stdDeviation="5"/></filter></defs><g mask="url(#hazy)"><circle cx="130" cy="130" r="122" fill="url(#moon)"/><g fill="#d9788c" opacity=".32" filter="url(#blur)"><ellipse cx="92" cy="86" rx="30" ry="21"/><ellipse cx="160" cy="66" rx="17" ry="11"/><ellipse cx="184" cy="122" rx="25" ry="31"/><ellipse cx="104" cy="168" rx="34" ry="18"/></g></g>`,
  width: 260,
  height: 260,
  dots: 1.2,
};
