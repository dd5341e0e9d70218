import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import { SCALE } from './glass.mjs';
import { isIos } from './sources.mjs';

/**
 * Texts as phones break them, after RCTTextLayoutManager.mm and TextLayoutManager.kt of react-native. The letters are
 * this machine's, where they can be a phone's.
 */
GlobalFonts.loadFontsFromDir('public/fonts');
const FACES = `${isIos ? 'Inter' : 'Roboto'}, "Liberation Sans", "Noto Sans CJK SC", sans-serif`;
/** What a line without a `lineHeight` has above and below its base, by the font size. */
const LATIN = isIos ? [0.952, 0.241] : [0.928, 0.244];
const CHINESE = isIos ? [1.06, 0.34] : [1.16, 0.288];
/** Android's fonts and lines are whole pixels high. */
const whole = (length) => (isIos ? length : Math.ceil(length * SCALE - 0.001) / SCALE);

const PLAIN = { color: 0xff000000, fontSize: 14, fontWeight: 400, fontStyle: 'normal' };
const OF_LETTERS = /^(color|backgroundColor|font\w+|lineHeight|letterSpacing|text(Decoration|Shadow)\w+)$/;
const styleOf = ({ props }, given) => ({
  ...given,
  ...Object.fromEntries(Object.entries(props).filter(([key, value]) => OF_LETTERS.test(key) && (value ?? '') !== '')),
});

/** Parts of one style, and the views among them. */
function* runsOf(node, style) {
  for (const child of node.children) {
    if (child.name === 'RCTRawText') yield { text: child.props.text ?? '', style };
    else if (child.name === 'RCTVirtualText') yield* runsOf(child, styleOf(child, style));
    else yield { text: '\ufffc', style, view: child };
  }
}

const pen = createCanvas(1, 1).getContext('2d');
const widths = new Map();
export const fontOf = ({ fontStyle, fontWeight, fontSize, fontFamily }) =>
  `${fontStyle} ${fontWeight} ${fontSize}px ${fontFamily ? `${fontFamily}, ` : ''}${FACES}`;

function widthOf({ text, style, view }) {
  if (view) return view.family.box.width;
  const font = fontOf(style);
  const key = font + text;
  if (!widths.has(key)) {
    pen.font = font;
    widths.set(key, pen.measureText(text).width);
  }
  return widths.get(key) + (style.letterSpacing ?? 0) * text.length;
}
const measured = (piece) => ({ ...piece, width: widthOf(piece) });
const widthOfAll = (pieces) => pieces.reduce((sum, { width }) => sum + width, 0);

/** What stays together: no line ends within a word, before a closing mark or after an opening one. */
const OPENING = '[（「『《〈【〔“‘(\\[{]*';
const WORD = '(?:[!-~\\u00a0-\\u024f]+|\\P{M}(?:[\\p{M}\\p{Emoji_Modifier}\\ufe0f]|\\u200d.)*)';
const CLOSING = '[，。、；：？！…—·～）」』》〉】〕”’％,.;:?!)\\]}%]*';
const UNIT = new RegExp(`\\n|${OPENING}${WORD}${CLOSING} *`, 'gsu');

function* unitsOf(runs, room) {
  const text = runs.map((run) => run.text).join('');
  for (const { 0: unit, index } of text.matchAll(UNIT)) {
    let start = 0;
    const pieces = runs.flatMap((run) => {
      const part = run.text.slice(Math.max(0, index - start), Math.max(0, index + unit.length - start));
      start += run.text.length;
      return part ? measured({ ...run, text: part }) : [];
    });
    if (widthOfAll(pieces) <= room) yield pieces;
    else for (const piece of pieces) for (const char of piece.text) yield [measured({ ...piece, text: char })];
  }
}

/** The lines of a text that has so much room, each with its pieces. */
export function setText(node, room) {
  const first = styleOf(node, PLAIN);
  const runs = [...runsOf(node, first)].map(({ style, ...run }) => ({
    ...run,
    style: { ...style, fontSize: whole(style.fontSize) },
  }));
  const lines = [[]];
  let used = 0;
  let isWrapped = false;
  for (const unit of unitsOf(runs, room)) {
    const isEnd = unit[0].text === '\n';
    const last = { ...unit.at(-1), text: unit.at(-1).text.trimEnd() };
    const isOver = !isEnd && used + widthOfAll(unit.slice(0, -1)) + widthOf(last) > room + 0.01;
    if (isOver) isWrapped = true;
    if (isEnd || (isOver && used)) {
      lines.push([]);
      used = 0;
    }
    if (isEnd) continue;
    lines.at(-1).push(...unit);
    used += widthOfAll(unit);
  }
  const most = node.props.numberOfLines || lines.length;
  const isCut = lines.length > most;
  if (isCut) lines.splice(most - 1, lines.length, shortened(lines.slice(most - 1).flat(), room));

  let height = 0;
  const set = lines.map((pieces) => {
    const line = { top: height, width: 0, pieces: [], ...heightsOf(pieces, first) };
    for (const piece of pieces) {
      line.pieces.push({ ...piece, x: line.width });
      line.width += piece.width;
    }
    height += line.height;
    return line;
  });
  const upwards = (length) => Math.ceil(length * SCALE - 0.01) / SCALE;
  return { lines: set, width: upwards(Math.max(...set.map(({ width }) => width))), height: upwards(height), isWrapped };
}

/** The last line in sight, with a mark that there were more. */
function shortened(pieces, room) {
  const kept = [];
  let used = 0;
  for (const piece of pieces)
    for (const text of piece.text) {
      const [sign, end] = [measured({ ...piece, text }), measured({ ...piece, text: '…', view: undefined })];
      if (used + sign.width + end.width > room) return [...kept, end];
      used += sign.width;
      kept.push(sign);
    }
  return kept;
}

function heightsOf(pieces, first) {
  let [above, below, lineHeight] = [0, 0, 0];
  for (const { text, style, view } of pieces.length ? pieces : [{ text: '', style: first }]) {
    const [up, down] = /[\u2e80-\uffee]/.test(text) && !view ? CHINESE : LATIN;
    above = Math.max(above, view ? view.family.box.height : up * style.fontSize);
    below = Math.max(below, down * style.fontSize);
    lineHeight = Math.max(lineHeight, whole(style.lineHeight ?? 0));
  }
  const height = lineHeight || whole(above + below);
  return { height, base: (height - above - below) / 2 + above };
}
