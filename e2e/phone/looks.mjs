import { top, words } from './screen.mjs';
import { isIos } from './sources.mjs';

/**
 * What a browser does with a view and a phone doesn't. A phone leaves out styles that it doesn't know, or can't read,
 * without a word.
 */
export const strange = () => [...new Set(within(top(), []))];

function* within(nodes, parents) {
  for (const node of nodes) {
    const [parent] = parents;
    if (node.name === 'RCTRawText' && !/Text$/.test(parent?.name))
      yield `"${node.props.text}" stands in ${parent?.name}`;
    if (/^RCTText$|TextInput/.test(node.name) && node.props.allowFontScaling !== false)
      yield `"${words([node]).join(' ')}" grows with the letters of the phone, and its place doesn't`;
    if (!isIos && !getsFinger(node, parent) && parents.some((one) => scrolls(one) === scrolls(node)))
      yield `${node.name} with "${words([node]).join(' ').slice(0, 40)}" can't be moved within another`;
    const { width, height, aspectRatio } = node.props;
    if (Math.abs(width / height / aspectRatio - 1) > 0.02)
      yield `${node.name} with "${words([node]).join(' ')}" is ${width} wide and ${height} high, and has another aspectRatio`;
    if (isMisplaced(node, parent))
      yield `${node.name} in "${words([parent]).join(' ')}" doesn't stand at ${node.props.left}`;
    for (const [key, value] of Object.entries(styleOf(node)))
      if (isLost(node, key, value)) yield `${node.name} doesn't take ${key}: ${JSON.stringify(value)}`;
    yield* within(node.children, [node, ...parents]);
  }
}

/** A share counts from the room that its parent could have taken, not from what it takes. */
const isMisplaced = ({ props, family: { box } }, parent) =>
  props.position === 'absolute' &&
  /%$/.test(props.left) &&
  !props.marginLeft &&
  !!box &&
  Math.abs(box.x - (parent.family.box.width * Number.parseFloat(props.left)) / 100) > 2;

/** Pages that turn by themselves can do without. */
const getsFinger = (node, parent) =>
  !scrolls(node) || node.props.nestedScrollEnabled || node.props.pagingEnabled || parent?.name === 'MorvaInnerScroll';
const scrolls = ({ name, props }) => /ScrollView$/.test(name) && props.scrollEnabled !== false && name;

const given = (node) => node.family.handle?.stateNode?.canonical;

/** As the app has written it. */
const styleOf = (node) => Object.assign({}, ...[given(node)?.currentProps.style].flat(Number.POSITIVE_INFINITY));

/** Only browsers need them. */
const OWN = ['touchAction', 'overflowAnchor', 'overscrollBehaviorY', 'textWrap', 'maskImage'];
const NUMBERS = /^(fontSize|lineHeight|letterSpacing|opacity|zIndex|border\w*Width|flex|flexGrow|flexShrink)$/;
const WORDS = {
  position: ['absolute', 'relative', 'static'],
  display: ['flex', 'none', 'contents'],
  overflow: ['visible', 'hidden', 'scroll'],
};
/** A text within another one is no box. */
const OF_TEXTS = /^(color|backgroundColor|font|text|letterSpacing|lineHeight|overflow|userSelect|includeFontPadding)/;

function isLost({ name, props, ...node }, key, value) {
  if (value === undefined || value === null || OWN.includes(key)) return false;
  if (!(key in given(node).viewConfig.validAttributes.style)) return true;
  if (name === 'RCTVirtualText' && !OF_TEXTS.test(key)) return true;
  if (!isIos && key === 'transform' && JSON.stringify(value).includes('skew')) return true; // it has no such views
  if (typeof value !== 'string') return false;
  const read = props[key];
  return (
    read === undefined ||
    read === null ||
    (Array.isArray(read) && !read.length && value !== 'none') ||
    NUMBERS.test(key) ||
    (key in WORDS && !WORDS[key].includes(value))
  );
}
