import { Path2D } from '@napi-rs/canvas';
import { drawPicture } from './pictures.mjs';
import { fontOf } from './text.mjs';

/** The colours that the app's native half gets are numbers. */
export const css = (color = 0) => {
  const [alpha, ...rest] = [24, 16, 8, 0].map((bits) => (color >>> bits) & 255);
  return `rgba(${rest}, ${alpha / 255})`;
};

const lengthOf = (value) => Number.parseFloat([value].flat()[0] ?? 0);

/** What react-native-svg draws. */
export function sketch(pen, { props, children }, width, height) {
  const { minX, minY, vbWidth, vbHeight } = props;
  if (vbWidth) {
    const scale = Math.min(width / vbWidth, height / vbHeight);
    pen.translate((width - vbWidth * scale) / 2, (height - vbHeight * scale) / 2);
    pen.scale(scale, scale);
    pen.translate(-minX, -minY);
  }
  const clips = new Map();
  const collect = (node) => {
    if (node.name === 'RNSVGClipPath') clips.set(node.props.name, node.children);
    node.children.forEach(collect);
  };
  children.forEach(collect);
  for (const child of children) trace(pen, child, {}, clips);
}

/** Children inherit the styles that were set explicitly, which `propList` names. */
function trace(pen, node, given, clips) {
  const { name, props, children } = node;
  if (/Defs|ClipPath/.test(name)) return;
  const own = (props.propList ?? []).map((key) => [key, props[key]]);
  const font = { fontSize: 12, fontWeight: 400, fontStyle: 'normal', ...given.font, ...props.font };
  const style = { ...given, ...Object.fromEntries(own), font };
  pen.save();
  if (props.matrix) pen.transform(...props.matrix);
  pen.globalAlpha *= props.opacity ?? 1;
  for (const clip of clips.get(props.clipPath) ?? []) pen.clip(shapes[clip.name](clip.props));
  const path = shapes[name]?.(props);
  if (path) paintPath(pen, path, style);
  if (/Image|Text|TSpan/.test(name)) pen.translate(lengthOf(props.x), lengthOf(props.y));
  if (name === 'RNSVGImage') drawPicture(pen, node, lengthOf(props.width), lengthOf(props.height));
  if (props.content) {
    pen.font = fontOf(font);
    pen.fillStyle = brushOf(style.fill);
    pen.fillText(props.content, 0, 0);
  }
  for (const child of children) trace(pen, child, style, clips);
  pen.restore();
}

const BLACK = { payload: 0xff000000 };
const brushOf = (brush = BLACK) => css(brush?.payload);

function paintPath(
  pen,
  path,
  { fill, fillRule, stroke, strokeWidth = 1, strokeLinecap, strokeLinejoin, strokeDasharray },
) {
  pen.fillStyle = brushOf(fill);
  if (fill !== null) pen.fill(path, fillRule === 0 ? 'evenodd' : 'nonzero');
  if (!stroke) return;
  Object.assign(pen, { strokeStyle: brushOf(stroke), lineWidth: lengthOf(strokeWidth) });
  pen.lineCap = ['butt', 'round', 'square'][strokeLinecap ?? 0];
  pen.lineJoin = ['miter', 'round', 'bevel'][strokeLinejoin ?? 0];
  pen.setLineDash((strokeDasharray ?? []).map(lengthOf));
  pen.stroke(path);
}

const drawn = (work) => (props) => {
  const path = new Path2D();
  work(path, (name) => lengthOf(props[name]));
  return path;
};
const shapes = {
  RNSVGPath: ({ d }) => new Path2D(d),
  RNSVGCircle: drawn((path, of) => path.arc(of('cx'), of('cy'), of('r'), 0, 2 * Math.PI)),
  RNSVGEllipse: drawn((path, of) => path.ellipse(of('cx'), of('cy'), of('rx'), of('ry'), 0, 0, 2 * Math.PI)),
  RNSVGRect: drawn((path, of) => path.roundRect(of('x'), of('y'), of('width'), of('height'), of('rx'))),
  RNSVGLine: drawn((path, of) => {
    path.moveTo(of('x1'), of('y1'));
    path.lineTo(of('x2'), of('y2'));
  }),
};
