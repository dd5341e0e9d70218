import Yoga from 'yoga-layout';
import { SCALE } from './glass.mjs';
import { isIos } from './sources.mjs';
import { setText } from './text.mjs';

/**
 * Where views stand, after react-native/ReactCommon/react/renderer/components/view/YogaLayoutableShadowNode.cpp. The
 * errata are what phones do otherwise than browsers.
 */
const config = Yoga.Config.create();
config.setPointScaleFactor(SCALE);
config.setErrata(Yoga.ERRATA_ALL);

/** How Yoga is told of each style. */
const setters = {};
const takes = (names, prefix) => {
  for (const name of names.split(' ')) {
    const setter = `set${name[0].toUpperCase()}${name.slice(1)}`;
    const forYoga = (value) => (prefix ? Yoga[`${prefix}_${value.toUpperCase().replaceAll('-', '_')}`] : value);
    setters[name] = (yoga, value) => yoga[setter](forYoga(value));
  }
};
takes('width height minWidth minHeight maxWidth maxHeight flex flexGrow flexShrink flexBasis aspectRatio');
takes('alignItems alignSelf alignContent', 'ALIGN');
takes('justifyContent', 'JUSTIFY');
takes('flexDirection', 'FLEX_DIRECTION');
takes('display', 'DISPLAY');
takes('overflow', 'OVERFLOW');
setters.position = (yoga, value) => yoga.setPositionType(Yoga[`POSITION_TYPE_${value.toUpperCase()}`]);
setters.flexWrap = (yoga, value) => yoga.setFlexWrap(value === 'wrap' ? Yoga.WRAP_WRAP : Yoga.WRAP_NO_WRAP);
for (const [name, gutter] of Object.entries({ gap: 'ALL', rowGap: 'ROW', columnGap: 'COLUMN' }))
  setters[name] = (yoga, value) => yoga.setGap(Yoga[`GUTTER_${gutter}`], value);
for (const side of ['', 'Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical']) {
  const edge = Yoga[`EDGE_${side.toUpperCase() || 'ALL'}`];
  setters[`padding${side}`] = (yoga, value) => yoga.setPadding(edge, value);
  setters[`margin${side}`] = (yoga, value) => yoga.setMargin(edge, value);
  setters[`border${side}Width`] = (yoga, value) => yoga.setBorder(edge, value);
  setters[side.toLowerCase() || 'inset'] = (yoga, value) => yoga.setPosition(edge, value);
}

export const isField = ({ name }) => /TextInput/.test(name);
const isText = (node) => node.name === 'RCTText' || isField(node);
/** Views that draw their children themselves: these get no box. */
const isLeaf = (node) => isText(node) || /^(RNSVGSvgView|RCTImageView)/.test(node.name) || isSwitch(node);
const isSwitch = ({ name }) => /Switch$/.test(name);
const SWITCH = isIos ? { width: 53, height: 31 } : { width: 47, height: 27 };

/** The text that a field shows: its value or its placeholder. */
function asText(node) {
  if (!isField(node)) return node;
  const { text, value = text, placeholder, placeholderTextColor, ...props } = node.props;
  const words = { name: 'RCTRawText', props: { text: value || placeholder || ' ' } };
  const color = value ? props.color : placeholderTextColor;
  return { props: { ...props, color, numberOfLines: isLine(node) ? 1 : 0 }, children: [words] };
}
const isLine = ({ name, props }) => isField({ name }) && !props.multiline && !/Multiline/.test(name);

function measured(node) {
  const text = asText(node);
  return (width, widthMode, height, heightMode) => {
    const room = widthMode === Yoga.MEASURE_MODE_UNDEFINED ? Number.POSITIVE_INFINITY : width;
    const set = setText(text, isIos ? room : Math.floor(room * SCALE + 0.01) / SCALE);
    const isExact = [widthMode, heightMode].map((mode) => mode === Yoga.MEASURE_MODE_EXACTLY);
    const wanted = set.isWrapped ? room : Math.min(set.width, room);
    return { width: isExact[0] ? width : wanted, height: isExact[1] ? height : set.height };
  };
}

function* viewsIn({ children }) {
  for (const child of children)
    if (child.name === 'RCTVirtualText') yield* viewsIn(child);
    else if (child.name !== 'RCTRawText') yield child;
}

function planted(node, size) {
  const yoga = Yoga.Node.create(config);
  for (const [key, value] of Object.entries({ ...node.props, ...size }))
    if (/number|string/.test(typeof value)) setters[key]?.(yoga, value);
  yoga.setAlwaysFormsContainingBlock(!!node.props.transform?.length);
  if (isText(node)) {
    for (const view of viewsIn(node)) lay(view);
    yoga.setMeasureFunc(measured(node));
  }
  if (isSwitch(node)) yoga.setMeasureFunc(() => SWITCH);
  if (!isLeaf(node)) for (const [i, child] of node.children.entries()) yoga.insertChild(planted(child), i);
  return yoga;
}

/** Gives each view its `box`, in points from its parent's corner. */
export function lay(root, size) {
  const yoga = planted(root, size);
  yoga.calculateLayout(undefined, undefined, Yoga.DIRECTION_LTR);
  read(root, yoga);
  yoga.freeRecursive();
}

function read(node, yoga) {
  const { left: x, top: y, width, height } = yoga.getComputedLayout();
  const sides = [Yoga.EDGE_LEFT, Yoga.EDGE_TOP, Yoga.EDGE_RIGHT, Yoga.EDGE_BOTTOM];
  const border = sides.map((side) => yoga.getComputedBorder(side));
  const inner = sides.map((side, i) => yoga.getComputedPadding(side) + border[i]);
  Object.assign(node.family, { box: { x, y, width, height }, border, inner });
  if (isLeaf(node)) return;
  node.children.forEach((child, i) => {
    child.family.parent = node.family;
    read(child, yoga.getChild(i));
  });
  if (node.props.alignItems === 'baseline') standOnOneLine(node.children);
}

/** The size that a field's whole text needs. */
export function contentOf(node) {
  const [left, , right] = node.family.inner;
  const { width, height } = setText(asText(node), node.family.box.width - left - right);
  return { width, height };
}

/** The lines of a view's text, each from where it begins on its base. */
export function linesIn(node) {
  const { box, inner } = node.family;
  const [left, above, right, below] = inner;
  const { lines, height } = setText(asText(node), box.width - left - right);
  const rest = box.height - above - below - height;
  const free = isLine(node) ? rest / 2 : isField(node) ? Math.min(0, rest) : 0; // where one writes is in sight
  const part = { center: 0.5, right: 1, end: 1 }[node.props.textAlign] ?? 0;
  return lines.map((line) => ({
    ...line,
    x: left + part * (box.width - left - right - line.width),
    y: above + free + line.top + line.base,
  }));
}

/** Yoga's binding takes the lower edge of a text for its base. */
function standOnOneLine(nodes) {
  const baseOf = ({ family, children, ...node }) => {
    if (isText(node)) return linesIn({ family, children, ...node })[0]?.y ?? 0;
    return children[0] && !isLeaf(node) ? children[0].family.box.y + baseOf(children[0]) : family.box.height;
  };
  const row = nodes.filter(({ props }) => props.position !== 'absolute');
  const top = Math.min(...row.map(({ family }) => family.box.y));
  const base = Math.max(...row.map(baseOf));
  for (const node of row) node.family.box.y = top + base - baseOf(node);
}
