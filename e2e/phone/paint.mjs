import { writeFileSync } from 'node:fs';
import { createCanvas, Path2D } from '@napi-rs/canvas';
import { SCALE, SIZE } from './glass.mjs';
import { holdsItsChildren, layers, styleOf } from './layers.mjs';
import { isField, linesIn } from './layout.mjs';
import { keyboardHeight } from './modules/react_native.mjs';
import { allPictures, drawPicture } from './pictures.mjs';
import { boxOf, layNow, top } from './screen.mjs';
import { css, sketch } from './svg.mjs';
import { fontOf } from './text.mjs';

/** Draws what the phone shows. Nothing moves; videos, web pages and the keyboard are grey. */
export async function paint(file) {
  await allPictures();
  layNow();
  const canvas = createCanvas(SIZE.width * SCALE, SIZE.height * SCALE);
  const pen = canvas.getContext('2d');
  pen.scale(SCALE, SCALE);
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, SIZE.width, SIZE.height);
  for (const layer of layers(top())) draw(pen, layer);
  pen.fillStyle = '#d3d6dd';
  pen.fillRect(0, SIZE.height - keyboardHeight, SIZE.width, keyboardHeight);
  writeFileSync(file, canvas.toBuffer('image/png'));
}

function draw(pen, { node, place }) {
  const style = styleOf(node);
  const { width, height } = boxOf(node);
  const outline = (inset) => rounded(style, width, height, inset);
  pen.save();
  pen.translate(...place);
  move(pen, style, width, height);
  pen.globalAlpha *= style.opacity ?? 1;
  for (const shadow of style.boxShadow ?? [])
    if (!shadow.inset) cast(pen, shadow, outline(-shadow.spreadDistance || 0));
  if (style.backgroundColor) {
    pen.fillStyle = css(style.backgroundColor);
    pen.fill(outline(0));
  }
  for (const { direction, colorStops } of style.experimental_backgroundImage ?? []) {
    const ends = { 90: [0, 0, width, 0], 180: [0, 0, 0, height] }[direction.value] ?? diagonal(width, height);
    const gradient = pen.createLinearGradient(...ends);
    const last = Math.max(1, colorStops.length - 1);
    for (const [i, { color }] of colorStops.entries()) gradient.addColorStop(i / last, css(color));
    pen.fillStyle = gradient;
    pen.fill(outline(0));
  }
  frame(pen, node, style, outline);
  if (/hidden|scroll/.test(style.overflow) || isField(node)) pen.clip(outline(Math.min(...node.family.border)));
  fill(pen, node, style, width, height);
  if (holdsItsChildren(node) && !hasOwnContent(node)) {
    const { x = 0, y = 0 } = node.family.offset ?? {};
    pen.translate(-x, -y);
    for (const layer of layers(node.children)) draw(pen, layer);
  }
  pen.restore();
}

const inPoints = (value, whole) =>
  typeof value === 'string' && value.endsWith('%') ? (Number.parseFloat(value) * whole) / 100 : Number(value ?? 0);
/** The native side of an animation gets radians. */
const inRadians = (value) => Number.parseFloat(value) * (String(value).endsWith('deg') ? Math.PI / 180 : 1);

function move(pen, { transform, transformOrigin }, width, height) {
  if (!transform?.length) return;
  const x = inPoints(transformOrigin?.[0] ?? '50%', width);
  const y = inPoints(transformOrigin?.[1] ?? '50%', height);
  const steps = {
    translateX: (value) => pen.translate(inPoints(value, width), 0),
    translateY: (value) => pen.translate(0, inPoints(value, height)),
    scale: (value) => pen.scale(value, value),
    scaleX: (value) => pen.scale(value, 1),
    scaleY: (value) => pen.scale(1, value),
    rotate: (value) => pen.rotate(inRadians(value)),
    rotateX: (value) => pen.scale(1, Math.cos(inRadians(value))),
    rotateY: (value) => pen.scale(Math.cos(inRadians(value)), 1),
  };
  pen.translate(x, y);
  for (const step of transform) for (const [kind, value] of Object.entries(step)) steps[kind]?.(value);
  pen.translate(-x, -y);
}

function rounded(style, width, height, inset) {
  const radii = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'].map((corner) => {
    const radius = style[`border${corner}Radius`] ?? style.borderRadius;
    return Math.max(0, inPoints(radius, Math.min(width, height)) - inset);
  });
  const path = new Path2D();
  path.roundRect(inset, inset, Math.max(0, width - 2 * inset), Math.max(0, height - 2 * inset), radii);
  return path;
}

/** What casts the shadow stands far off, so that only the shadow is seen. */
function cast(pen, { offsetX, offsetY, blurRadius = 0, color }, outline) {
  const far = 10_000;
  pen.save();
  pen.translate(-far, 0);
  pen.fillStyle = '#000';
  darken(pen, color, blurRadius, offsetX + far, offsetY);
  pen.fill(outline);
  pen.restore();
}

function darken(pen, color, blur, x, y) {
  const shadow = { shadowColor: css(color), shadowBlur: blur * SCALE };
  Object.assign(pen, shadow, { shadowOffsetX: x * SCALE, shadowOffsetY: y * SCALE });
}

/** To the lower right corner; the other two have the colour of the middle. */
function diagonal(width, height) {
  const part = (width * height) / (width ** 2 + height ** 2);
  const [x, y] = [height * part, width * part];
  return [width / 2 - x, height / 2 - y, width / 2 + x, height / 2 + y];
}

function frame(pen, { family }, style, outline) {
  const [left, above, right, below] = family.border;
  const { width, height } = family.box;
  const colorOf = (side) => css(style[`border${side}Color`] ?? style.borderColor ?? 0xff000000);
  if (left && left === above && left === right && left === below) {
    Object.assign(pen, { lineWidth: left, strokeStyle: colorOf('') });
    pen.setLineDash(style.borderStyle === 'dashed' ? [3 * left, 2 * left] : []);
    return pen.stroke(outline(left / 2));
  }
  const sides = {
    Left: [0, 0, left, height],
    Top: [0, 0, width, above],
    Right: [width - right, 0, right, height],
    Bottom: [0, height - below, width, below],
  };
  for (const [side, line] of Object.entries(sides)) {
    pen.fillStyle = colorOf(side);
    pen.fillRect(...line);
  }
}

const hasOwnContent = (node) => node.name === 'RCTText' || isField(node) || node.name.startsWith('RNSVG');

function fill(pen, node, style, width, height) {
  const { name } = node;
  if (name === 'RCTText' || isField(node)) write(pen, node);
  else if (/Image(View)?$/.test(name)) drawPicture(pen, node, width, height);
  else if (name.startsWith('RNSVGSvgView')) sketch(pen, node, width, height);
  else if (/Switch$/.test(name)) toggle(pen, style, width, height);
  else if (/Video|WebView|Camera/.test(name)) {
    pen.fillStyle = '#778';
    pen.fillRect(0, 0, width, height);
  }
}

function toggle(
  pen,
  { value, on = value, onTintColor, trackColorForTrue, tintColor, trackColorForFalse },
  width,
  height,
) {
  pen.fillStyle = css(on ? (onTintColor ?? trackColorForTrue) : (tintColor ?? trackColorForFalse));
  pen.fill(rounded({ borderRadius: height / 2 }, width, height, 0));
  pen.fillStyle = '#fff';
  pen.translate(on ? width - height : 0, 0);
  pen.fill(rounded({ borderRadius: height / 2 }, height, height, 2));
}

function write(pen, node) {
  for (const line of linesIn(node)) {
    for (const { text, style, view, x } of line.pieces) {
      const at = [line.x + x, line.y];
      if (view) {
        draw(pen, { node: view, place: [at[0], at[1] - boxOf(view).height] });
        continue;
      }
      const { textShadowColor, textShadowOffset, textShadowRadius = 0, textDecorationLine } = style;
      pen.font = fontOf(style);
      pen.letterSpacing = `${style.letterSpacing ?? 0}px`;
      pen.fillStyle = css(style.color);
      darken(pen, textShadowColor, textShadowRadius, textShadowOffset?.width ?? 0, textShadowOffset?.height ?? 0);
      pen.fillText(text, ...at);
      darken(pen, 0, 0, 0, 0);
      const lift = { underline: -0.12, 'line-through': 0.3 }[textDecorationLine];
      if (lift) pen.fillRect(at[0], at[1] - lift * style.fontSize, pen.measureText(text).width, 1);
    }
  }
}
