import { linear } from './drawing';
import { type IconSet, iconIn } from './icon_sets';

/** A picture of the app in units of its 375-wide design. */
export interface Picture {
  width: number;
  height: number;
  body: string;
  /** Dots per unit; soft backgrounds need only one. */
  scale: 1 | 2 | 3;
}

/** By the name under which the app asks for it: "leading_back" is "images/leading_back.png". */
export type Pictures = Record<string, Picture>;

export const picture = (width: number, height: number, body: string, scale: Picture['scale'] = 3): Picture => ({
  width,
  height,
  body,
  scale,
});

export const svgOf = ({ width, height, body, scale }: Picture) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${body}</svg>`;

export const INK = '#2b1a33';
export const GREY = '#8d8798';
export const PALE = '#b9b3c4';
export const PINK = '#ff3f74';
export const ROSE = '#ff7aa2';
/** Drawn buttons are those of the app. */
export const BUTTON = ['#e02272', '#e0265c'];
export const VIOLET = '#7b66f6';
export const ORANGE = '#ff8a3c';
export const BLUE = '#4a8cff';

function fromSet(set: IconSet, name: string, size: number, x: number, y: number): string {
  const icon = iconIn(set, name);
  const scale = size / icon.height;
  // Gradients of two icons in one picture must not share their names.
  const body = icon.body.replace(/(id="|url\(#|href="#)/g, `$1of-${name}-`);
  return `<g transform="translate(${x} ${y})scale(${scale})">${body}</g>`;
}

export const icon = (name: string, size: number, colour: string, x = 0, y = 0) =>
  `<g color="${colour}">${fromSet('ph', name, size, x, y)}</g>`;

/** A coloured object with light and shade. */
export const thing = (name: string, size: number, x = 0, y = 0) => fromSet('fluent-emoji', name, size, x, y);

export const text = (value: string, x: number, y: number, size: number, colour = '#fff', weight = 700) =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC" font-weight="${weight}" font-size="${size}" fill="${colour}" text-anchor="middle">${value}</text>`;

export const line = (path: string, colour: string, width: number) =>
  `<path d="${path}" stroke="${colour}" stroke-width="${width}" fill="none" stroke-linecap="round" stroke-linejoin="round"/>`;

export const disc = (x: number, y: number, radius: number, colour: string, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`;

/** A glint. */
export const star = (x: number, y: number, size: number, colour: string) =>
  `<path transform="translate(${x} ${y})scale(${size})" d="M0-1Q.18-.18 1 0 .18.18 0 1-.18.18-1 0-.18-.18 0-1Z" fill="${colour}"/>`;

/** An icon in the middle of an empty square. */
export const centred = (name: string, box: number, size: number, colour: string) =>
  picture(box, box, icon(name, size, colour, (box - size) / 2, (box - size) / 2));

/** A game or a task: an object on a light ground. */
export const activity = (name: string, from: string, to: string): Picture =>
  picture(
    53,
    53,
    `<defs>${linear('ground', [from, to], [0.6, 1])}</defs><rect width="53" height="53" rx="16" fill="url(#ground)"/>${thing(name, 36, 8.5, 8.5)}`,
  );

/** A rounded sign with an icon and a word, as it stands beside a name. */
export function sign(width: number, height: number, from: string, to: string, word: string, symbol?: string): Picture {
  const size = height * 0.68;
  const left = symbol ? height * 0.9 : 0;
  const middle = left + (width - left - (symbol ? height * 0.18 : 0)) / 2;
  return picture(
    width,
    height,
    `<defs>${linear('sign', [from, to], [1, 0.3])}${linear('shine', ['#ffffff/.4', '#ffffff/0'])}</defs>
<rect width="${width}" height="${height}" rx="${height / 2}" fill="url(#sign)"/><rect x="1" y=".6" width="${width - 2}" height="${height * 0.5}" rx="${height * 0.25}" fill="url(#shine)"/>
${symbol ? icon(symbol, size, '#fff', height * 0.24, (height - size) / 2) : ''}${text(word, middle, height * 0.5 + height * 0.235, height * 0.64)}`,
  );
}
