/** The same text gives the same numbers between 0 and 1, again and again. */
export function seeded(text: string): () => number {
  let state = 2166136261;
  for (const char of text) state = Math.imul(state ^ (char.codePointAt(0) ?? 0), 16777619);
  return () => {
    state = Math.imul(state ^ (state >>> 15), 2246822507);
    state = Math.imul(state ^ (state >>> 13), 3266489909);
    state ^= state >>> 16;
    return (state >>> 0) / 4294967296;
  };
}

export function pick<T>(random: () => number, list: readonly T[]): T {
  return list[Math.floor(random() * list.length)] as T;
}

/** A colour between two, as "#rrggbb". */
export function mix(from: string, to: string, share: number): string {
  const part = (colour: string, at: number) => Number.parseInt(colour.slice(at, at + 2), 16);
  const parts = [1, 3, 5].map((at) => Math.round(part(from, at) * (1 - share) + part(to, at) * share));
  return `#${parts.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

export const times = (count: number, draw: (i: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('');

/** A gradient's stops, spread evenly. A colour may carry its opacity: "#ffffff/.5". */
function stops(...colours: string[]): string {
  return colours
    .map((colour, i) => {
      const [value, opacity] = colour.split('/');
      const offset = colours.length > 1 ? i / (colours.length - 1) : 0;
      return `<stop offset="${offset}" stop-color="${value}"${opacity ? ` stop-opacity="${opacity}"` : ''}/>`;
    })
    .join('');
}

/** From the top to the bottom, unless `to` (an x and a y between 0 and 1) says otherwise. */
export const linear = (id: string, colours: string[], [x, y] = [0, 1]) =>
  `<linearGradient id="${id}" x2="${x}" y2="${y}">${stops(...colours)}</linearGradient>`;

export const radial = (id: string, colours: string[], [x, y, r] = [0.5, 0.5, 0.5]) =>
  `<radialGradient id="${id}" cx="${x}" cy="${y}" r="${r}">${stops(...colours)}</radialGradient>`;
