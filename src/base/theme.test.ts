import { expect, test } from 'vitest';
import { colors, gradients, tags } from './theme';

/** Of what is seen, from 0 to 1. */
function brightness(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(color.slice(at, at + 2), 16) / 255;
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(...pair: [string, string]): number {
  const [dark = 0, light = 0] = pair.map(brightness).sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

const { card, white, night, bronze } = colors;
const words = ['ink', 'muted', 'faint', 'accent', 'danger', 'good', 'link', 'amber', 'violet'] as const;

test.each([
  ...words.map((name) => [name, colors[name], card] as const),
  ...gradients.accent.map((ground) => ['a main button', white, ground] as const),
  ...Object.values(tags).map(({ ground, ink }) => ['a tag', ink, ground] as const),
  ...gradients.gold.map((ground) => ['nobility', bronze, ground] as const),
  ['pink in rooms', colors.accentSoft, night] as const,
])('%s can be read: %s on %s', (_, ink, ground) => {
  expect(contrast(ink, ground)).toBeGreaterThanOrEqual(4.5);
});
