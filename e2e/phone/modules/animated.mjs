import { guarded } from '../engine.mjs';

/**
 * What moves without the app's help, after react-native/ReactCommon/react/renderer/animated. Nothing moves by itself:
 * animations jump to their end when their time is over.
 */
const nodes = new Map();
const views = new Map();
const running = new Map();

const set = (tag, value) => void Object.assign(nodes.get(tag) ?? {}, { value });
export const animated = {
  createAnimatedNode: (tag, config) => void nodes.set(tag, { ...config }),
  updateAnimatedNodeConfig: (tag, config) => void Object.assign(nodes.get(tag) ?? {}, config),
  connectAnimatedNodes: (from, to) => void Object.assign(nodes.get(to) ?? {}, { from }),
  connectAnimatedNodeToView: (tag, view) => void views.set(view, tag),
  disconnectAnimatedNodeFromView: (tag, view) => void (views.get(view) === tag && views.delete(view)),
  dropAnimatedNode: (tag) => void nodes.delete(tag),
  getValue: (tag, answer) => answer(valueNow(tag)),
  setAnimatedNodeValue: set,
  setAnimatedNodeOffset: (tag, offset) => void Object.assign(nodes.get(tag) ?? {}, { offset }),
  startAnimatingNode(id, tag, { frames, toValue, iterations }, done) {
    const end = () => {
      running.delete(id);
      set(tag, toValue ?? 0);
      guarded(() => done({ finished: true, value: toValue, offset: 0 }));
    };
    running.set(id, [iterations === -1 ? 0 : setTimeout(end, frames ? frames.length * 16.7 : 300), tag, done]);
  },
  stopAnimation(id) {
    const [timer, tag, done] = running.get(id) ?? [];
    clearTimeout(timer);
    if (running.delete(id))
      setImmediate(() => guarded(() => done({ finished: false, value: valueNow(tag), offset: 0 })));
  },
};

const COUNTS = {
  addition: (values) => values.reduce((sum, value) => sum + value),
  subtraction: (values) => values.reduce((rest, value) => rest - value),
  multiplication: (values) => values.reduce((product, value) => product * value),
  division: (values) => values.reduce((rest, value) => rest / value),
};

function valueNow(tag) {
  const node = nodes.get(tag) ?? {};
  if (node.type === 'interpolation') return between(node, valueNow(node.from));
  if (node.type === 'modulus') return ((valueNow(node.input) % node.modulus) + node.modulus) % node.modulus;
  if (COUNTS[node.type]) return COUNTS[node.type](node.input.map(valueNow));
  return (node.value ?? 0) + (node.offset ?? 0);
}

function between({ inputRange, outputRange, extrapolateLeft, extrapolateRight }, value) {
  const last = inputRange.length - 2;
  const found = inputRange.findIndex((end, at) => at > 0 && value <= end);
  const i = found < 0 ? last : found - 1;
  const [from, to] = [inputRange[i], inputRange[i + 1]];
  let part = to === from ? 1 : (value - from) / (to - from);
  if (part < 0 && extrapolateLeft === 'clamp') part = 0;
  if (part > 1 && extrapolateRight === 'clamp') part = 1;
  const mix = (start, end) => start + part * (end - start);
  const [one, other] = [outputRange[i], outputRange[i + 1]];
  if (typeof one === 'number') return mix(one, other);
  const ends = String(other)
    .match(/-?[\d.]+/g)
    .map(Number);
  return String(one).replace(/-?[\d.]+/g, (number) => mix(Number(number), ends.shift()));
}

/** Of a view that moves: what its style holds now. */
export function animatedStyle(view) {
  const { props = {} } = nodes.get(views.get(view)) ?? {};
  const { style = {} } = nodes.get(props.style) ?? {};
  return Object.fromEntries(
    Object.entries(style).map(([key, tag]) => {
      const { transforms } = nodes.get(tag) ?? {};
      const step = ({ property, nodeTag, value }) => ({
        [property]: nodeTag === undefined ? value : valueNow(nodeTag),
      });
      return [key, transforms ? transforms.map(step) : valueNow(tag)];
    }),
  );
}
