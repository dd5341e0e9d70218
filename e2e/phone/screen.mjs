import { app, error, guarded } from './engine.mjs';

/**
 * What React Native draws on, after react-native/ReactCommon/react/renderer/uimanager/UIManagerBinding.cpp. Nothing is
 * laid out: views have the size that their style names, or their parent's. That is enough to find, read, touch and type.
 */
export const SIZE = { width: 375, height: 812 };
/** What the phone's own bars cover of it. */
export const BARS = { top: 24, right: 0, bottom: 24, left: 0 };

const EVENTS = { Default: 32, Discrete: 2, Continuous: 8, Idle: 268435456 };
const roots = new Map();
let handler;
let priority = EVENTS.Default;

const made = (tag, name, props, handle) => ({ tag, name, props, children: [], family: { handle } });
const changed = (node, props, children) => ({ ...node, props: { ...node.props, ...props }, children });
const boxOf = (node) => node?.family?.box ?? SIZE;

const known = {
  ...Object.fromEntries(Object.entries(EVENTS).map(([name, value]) => [`unstable_${name}EventPriority`, value])),
  unstable_getCurrentEventPriority: () => priority,
  createNode: (tag, name, _root, props, handle) => made(tag, name, { ...props }, handle),
  cloneNode: (node) => changed(node, {}, node.children),
  cloneNodeWithNewChildren: (node, children = []) => changed(node, {}, [...children]),
  cloneNodeWithNewProps: (node, props) => changed(node, props, node.children),
  cloneNodeWithNewChildrenAndProps: (node, ...rest) => {
    const [children, props] = Array.isArray(rest[0]) ? rest : [[], rest[0]];
    return changed(node, props, [...children]);
  },
  createChildSet: () => [],
  appendChild(parent, child) {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set, child) => void set.push(child),
  completeRoot(root, children) {
    roots.set(root, children);
    layOut();
  },
  registerEventHandler(given) {
    handler = given;
  },
  measure: (node, tell) => tell(0, 0, boxOf(node).width, boxOf(node).height, 0, 0),
  measureInWindow: (node, tell) => tell(0, 0, boxOf(node).width, boxOf(node).height),
  measureLayout: (node, _to, _fail, tell) => tell(0, 0, boxOf(node).width, boxOf(node).height),
  getBoundingClientRect: (node) => [0, 0, boxOf(node).width, boxOf(node).height],
  configureNextLayoutAnimation: (_config, done) => void setImmediate(() => guarded(() => done?.())),
  findShadowNodeByTag_DEPRECATED: (tag) => find((node) => node.tag === tag),
  findNodeAtPoint: (_node, _x, _y, tell) => tell(null),
  setNativeProps: (node, props) => void Object.assign(node.props, props),
  compareDocumentPosition: () => 0,
  dispatchCommand(node, command, [x, y] = []) {
    if (command === 'scrollTo') setTimeout(() => scroll(node, { x, y }), 20);
    if (command === 'clearHistory') node.family.canGoBack = false;
  },
  sendAccessibilityEvent() {},
  setIsJSResponder() {},
};
app.nativeFabricUIManager = known;

let isWaiting = false;
function layOut() {
  if (isWaiting) return;
  isWaiting = true;
  setImmediate(() => {
    isWaiting = false;
    for (const node of top()) place(node, SIZE);
  });
}

const lengthOf = (value, whole) => {
  if (typeof value === 'number') return value;
  return typeof value === 'string' && value.endsWith('%') ? (Number.parseFloat(value) * whole) / 100 : undefined;
};

/** Tells views their size, and pictures that they have loaded. */
function place(node, parent) {
  const { props, family, name } = node;
  const box = {
    width: Math.max(0, lengthOf(props.width, parent.width) ?? parent.width),
    height: Math.max(0, lengthOf(props.height, parent.height) ?? (name === 'RCTText' ? 20 : parent.height)),
  };
  const isNew = family.box?.width !== box.width || family.box?.height !== box.height;
  family.box = box;
  if (props.onLayout && isNew) fire(node, 'topLayout', { layout: { x: 0, y: 0, ...box } });
  if (name === 'RNCSafeAreaProvider' && isNew)
    fire(node, 'topInsetsChange', { insets: BARS, frame: { x: 0, y: 0, ...box } });
  if (name.includes('Image') && !family.hasLoaded) {
    family.hasLoaded = true;
    const loaded = { source: { width: 100, height: 100, uri: '', url: '' }, cacheType: 'none' };
    setTimeout(() => fire(node, name.startsWith('ViewManagerAdapter') ? 'onLoad' : 'topLoad', loaded), 5);
  }
  if (props.newSource?.uri && !family.hasLoaded) {
    family.hasLoaded = true;
    setTimeout(() => browse(node), 5);
  }
  for (const child of node.children) place(child, box);
}

/** A page of the web that another one has led to, which Android's view still knows. */
function browse(node) {
  const { family, props } = node;
  family.canGoBack = true;
  for (const [type, url] of [
    ['topLoadingStart', 'about:blank'],
    ['topLoadingFinish', props.newSource.uri],
  ])
    fire(node, type, { url, title: '', loading: false, canGoBack: family.canGoBack, canGoForward: false });
}

export const top = () => [...roots.values()].flat();

export function fire(node, type, event = {}) {
  if (!node.family.handle) throw error('This view has no events');
  guarded(() => handler(node.family.handle, type, { target: node.tag, ...event }));
}

/** A list has come to rest somewhere. */
function scroll(node, contentOffset) {
  const event = {
    contentOffset,
    contentSize: boxOf(node),
    layoutMeasurement: boxOf(node),
    contentInset: {},
    zoomScale: 1,
  };
  for (const type of ['topScroll', 'topMomentumScrollEnd']) fire(node, type, event);
}

const isHidden = ({ props }) => props.display === 'none' || /100000/.test(JSON.stringify(props.transform ?? ''));

/** Every view that can be seen, those below first. */
export function* seen(nodes = top()) {
  for (const node of nodes) {
    if (isHidden(node)) continue;
    yield node;
    yield* seen(node.children);
  }
}

/** The view on top that fits. */
export function find(fits) {
  let found;
  for (const node of seen()) if (fits(node)) found = node;
  return found;
}

export const textOf = ({ name, props, children }) =>
  name === 'RCTRawText' ? (props.text ?? '') : children.map(textOf).join('');

/** All words in sight. */
export const words = (nodes) =>
  [...seen(nodes)]
    .filter(({ name }) => name === 'RCTText')
    .map(textOf)
    .filter(Boolean);

/** What says or is labelled so. */
export function called(name) {
  const fits = (text) => (name instanceof RegExp ? name.test(text ?? '') : text === name);
  return find((node) => fits(node.props.accessibilityLabel) || (node.name === 'RCTText' && fits(textOf(node))));
}

export const fields = () => [...seen()].filter(({ name }) => /TextInput/.test(name));

const pause = (ms) => new Promise((done) => setTimeout(done, ms));

/** A finger on a view, for so many milliseconds. A short tap meets what is there, whatever is renewed meanwhile. */
export async function touch(node, ms = 0) {
  const finger = { target: node.tag, identifier: 1, pageX: 10, pageY: 10, locationX: 5, locationY: 5, force: 1 };
  const tell = (type, isDown) => {
    const here = { ...finger, screenX: 10, screenY: 10, timestamp: performance.now() };
    const on = isDown ? [here] : [];
    priority = EVENTS.Discrete;
    fire(node, type, { ...here, touches: on, targetTouches: on, changedTouches: [here] });
    priority = EVENTS.Default;
  };
  tell('topTouchStart', true);
  if (ms) await pause(ms);
  tell('topTouchEnd', false);
  await pause(60);
}

/** What a keyboard does with each key: the field holds `text` from now on. */
export function type(node, text) {
  node.family.events = (node.family.events ?? 0) + 1;
  fire(node, 'topChange', { text, eventCount: node.family.events });
}
