import { BARS, SIZE } from './glass.mjs';
import { holdsItsChildren, layers, styleOf } from './layers.mjs';
import { linesIn } from './layout.mjs';
import { animatedStyle } from './modules/animated.mjs';
import { keyboardHeight } from './modules/react_native.mjs';
import { layNow, textOf, top } from './screen.mjs';
import { isIos } from './sources.mjs';

/**
 * Finds texts that can't be read where they are: cut off, overlapping or under the phone's bars, and buttons there.
 * `isAtRest`: nothing moves now, so that half covered texts count, too.
 */
export function crowded(isAtRest = false) {
  layNow();
  const found = new Set();
  let inSight = [];
  /**
   * `seen`: the visible part of the screen. `edge`: the box that no text should cross. `list`: the list that scrolls
   * the view.
   */
  function look({ node, place }, [x, y], seen, edge, list) {
    const { opacity, transform, overflow, ...style } = styleOf(node);
    const moves = (transform ?? []).flatMap(Object.entries);
    const isTurned = moves.some(([kind, value]) => /rotate/.test(kind) || (/scale/.test(kind) && value !== 1));
    if ((opacity ?? 1) < 0.1 || isTurned) return;
    const moved = (axis) =>
      moves.reduce((sum, [kind, value]) => sum + (kind === axis ? Number.parseFloat(value) : 0), 0);
    const at = [x + place[0] + moved('translateX'), y + place[1] + moved('translateY')];
    const box = [...at, at[0] + node.family.box.width, at[1] + node.family.box.height];
    const shown = meet(box, seen);
    const mayHide = isAtRest && !/Image/.test(node.name); // many a picture has clear edges
    if (shown && isOpaque(node.name, style))
      inSight = inSight.filter((words) => {
        const hidden = meet(words.box, shown);
        if (hidden && mayHide && words.list === list && sizeOf(hidden) < 0.95 * sizeOf(words.box))
          found.add(`"${words.text}" is half covered`);
        return !hidden;
      });
    if (holdsBack(node, box)) inSight = [];
    for (const words of node.name === 'RCTText' ? wordsIn(node, at) : []) {
      const visible = meet(words.box, seen);
      if (!visible) continue;
      if ((meet(words.box, edge) ?? ENDLESS).some((side, i) => Math.abs(side - words.box[i]) > 1))
        found.add(`"${words.text}" is cut`);
      if (/^[\d.,]+…$/.test(words.text)) found.add(`"${words.text}" is another number`);
      if (!list && isUnderBars(words.box)) found.add(`"${words.text}" stands under the phone's bar`);
      for (const other of inSight)
        if (meet(visible, other.box, 2)) found.add(`"${words.text}" lies on "${other.text}"`);
      inSight.push({ ...words, box: visible, list });
    }
    if (shown && !list && isButton(node) && isUnderBars(box))
      found.add(`The button "${textOf(node)}" reaches under the phone's bar`);
    if (shown && endsUnderBar(node, box))
      found.add(`The end of "${textOf(node).slice(0, 20)}…" stays under the phone's bar`);
    const isClosed = /hidden|scroll/.test(overflow);
    if (!holdsItsChildren(node) || /^(RCTText|RNSVG)|TextInput/.test(node.name) || (isClosed && !shown)) return;
    const { x: right = 0, y: down = 0 } = node.family.offset ?? {};
    const inner = [isClosed ? shown : seen, isClosed ? edgeIn(node, meet(box, edge) ?? box) : edge];
    if (Object.keys(animatedStyle(node.tag)).length) inner[1] = ENDLESS;
    inner.push(/ScrollView$/.test(node.name) ? node.family : list);
    for (const layer of layers(node.children)) look(layer, [at[0] - right, at[1] - down], ...inner);
  }
  for (const layer of layers(top())) look(layer, [0, 0], GLASS, GLASS);
  return [...found];
}

const GLASS = [0, 0, SIZE.width, SIZE.height];
/** A page, or what lies behind a dialog or sheet: nobody reads what is under it. */
const holdsBack = (node, box) =>
  holdsItsChildren(node) &&
  !/none/.test(node.props.pointerEvents) &&
  box.every((side, i) => Math.abs(side - GLASS[i]) < 1);

/** Where Android's keys begin, or the line at an iPhone's end. The keyboard may lie there. */
const FOOT = SIZE.height - (isIos ? 13 : BARS.bottom);
const SLACK = 3;
const isUnderBars = ([, above, , below]) =>
  above < BARS.top - SLACK || (!keyboardHeight && below > FOOT + SLACK && above < SIZE.height);

/** Whether the end of a list stays under the phone's bar when it is scrolled to the end. */
function endsUnderBar({ name, children }, [, above, , below]) {
  const content = children.at(-1);
  if (!/ScrollView$/.test(name) || content?.props.flexDirection === 'row' || keyboardHeight) return false;
  const end = lowest(children);
  return Math.min(above + end, below - content.family.box.height + end) > FOOT + SLACK;
}
/** The last words or button below each other; lists within have ends of their own. */
const lowest = (nodes) =>
  Math.max(
    0,
    ...nodes.flatMap((node) => {
      const { name, props, children, family } = node;
      if (!family.box || props.display === 'none' || /ScrollView$/.test(name)) return [];
      const end = name === 'RCTText' || isButton(node) ? family.box.height : lowest(children);
      return end && family.box.y + end;
    }),
  );

const FAR = 100_000;
const ENDLESS = [-FAR, -FAR, FAR, FAR];
/** Where texts count as cut. They may cross the ends of a list, which scrolls there. */
function edgeIn({ name, children }, [left, above, right, below]) {
  if (!/ScrollView$/.test(name)) return [left, above, right, below];
  return children.at(-1)?.props.flexDirection === 'row' ? [-FAR, above, FAR, below] : [left, -FAR, right, FAR];
}

const isOpaque = (name, { backgroundColor = 0, experimental_backgroundImage: picture }) =>
  backgroundColor >>> 24 > 200 || !!picture?.length || /Image|Video/.test(name);

/** With words on a ground of its own. */
const isButton = (node) =>
  node.props.role === 'button' &&
  !!textOf(node) &&
  [node, ...node.children].some((view) => styleOf(view).borderRadius > 8 && isOpaque(view.name, styleOf(view)));

const sizeOf = ([left, above, right, below]) => (right - left) * (below - above);

/** The overlap of two boxes, if it is wider and higher than `least`. */
function meet(one, other, least = 0) {
  const both = one.map((side, i) => (i < 2 ? Math.max(side, other[i]) : Math.min(side, other[i])));
  return both[2] - both[0] > least && both[3] - both[1] > least ? both : undefined;
}

const wordsIn = (node, [left, above]) =>
  linesIn(node).flatMap(({ pieces, x, y, width }) => {
    const text = pieces
      .map((piece) => piece.text)
      .join('')
      .trim();
    const size = Math.max(...pieces.map(({ style }) => style.fontSize));
    const base = above + y;
    return text ? { text, box: [left + x, base - 0.75 * size, left + x + width, base + 0.05 * size] } : [];
  });
