import { type Picture, picture, text } from '../art/picture';

const STAMPS: Record<string, [word: string, colour: string]> = {
  publish: ['已发布', '#20b886'],
  verify: ['审核中', '#ff8a3c'],
  not_pass: ['未通过', '#f0455f'],
};

/** The stamp on a marriage card that shows the state of its review. */
export function stamp(name: string): Picture {
  const [word, colour] = STAMPS[name] ?? [name, '#8d8798'];
  return picture(
    84,
    60,
    `<g transform="rotate(-10 42 30)"><rect x="6" y="14" width="72" height="32" rx="9" fill="#fff" fill-opacity=".92" stroke="${colour}" stroke-width="2.5"/>${text(word, 42, 36, 17, colour)}</g>`,
  );
}
