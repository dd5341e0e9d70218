import { app, error, guarded } from './engine.mjs';
import { BARS, SIZE } from './glass.mjs';
import { contentOf, isField, lay } from './layout.mjs';
import { raiseKeyboard } from './modules/react_native.mjs';
import { addressOf, pictureOf } from './pictures.mjs';

/** What React Native draws on, after react-native/ReactCommon/react/renderer/uimanager/UIManagerBinding.cpp. */
const EVENTS = { Default: 32, Discrete: 2, Continuous: 8, Idle: 268435456 };
const roots = new Map();
let handler;
let priority = EVENTS.Default;

const made = (tag, name, props, handle) => ({ tag, name, props, children: [], family: { handle } });
const changed = (node, props, children) => ({ ...node, props: { ...node.props, ...props }, children });
export const boxOf = (node) => node?.family?.box ?? { x: 0, y: 0, ...SIZE };

/** The place of a view on the screen. */
function placeOf(node) {
  layNow();
  const place = { ...boxOf(node) };
  for (let { parent } = node.family; parent; parent = parent.parent) {
    place.x += parent.box.x - (parent.offset?.x ?? 0);
    place.y += parent.box.y - (parent.offset?.y ?? 0);
  }
  return place;
}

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
  measure(node, tell) {
    const { x, y, width, height } = placeOf(node);
    tell(boxOf(node).x, boxOf(node).y, width, height, x, y);
  },
  measureInWindow(node, tell) {
    const { x, y, width, height } = placeOf(node);
    tell(x, y, width, height);
  },
  measureLayout(node, to, _fail, tell) {
    const [{ x, y, width, height }, from] = [placeOf(node), placeOf(to)];
    tell(x - from.x, y - from.y, width, height);
  },
  getBoundingClientRect(node) {
    const { x, y, width, height } = placeOf(node);
    return [x, y, width, height];
  },
  configureNextLayoutAnimation: (_config, done) => void setImmediate(() => guarded(() => done?.())),
  findShadowNodeByTag_DEPRECATED: (tag) => find((node) => node.tag === tag),
  findNodeAtPoint: (_node, _x, _y, tell) => tell(null),
  setNativeProps: (node, props) => void Object.assign(node.props, props),
  compareDocumentPosition: () => 0,
  dispatchCommand(node, command, [x, y] = []) {
    if (command === 'scrollTo') setTimeout(() => scroll(node, { x, y }), 20);
    if (command === 'clearHistory') node.family.canGoBack = false;
    if (command === 'blur') leaveField(node);
  },
  sendAccessibilityEvent() {},
  setIsJSResponder() {},
};
app.nativeFabricUIManager = known;

let isWaiting = false;
let isOld = false;
/** Milliseconds of the last layout. Several phones share a machine, so each waits three times as long for the next. */
let effort = 0;
function layOut() {
  isOld = true;
  if (isWaiting) return;
  isWaiting = true;
  setTimeout(() => {
    isWaiting = false;
    layNow();
    for (const node of top()) tellOf(node);
  }, 3 * effort);
}
export function layNow() {
  if (!isOld) return;
  isOld = false;
  const begin = performance.now();
  for (const node of top()) lay(node, SIZE);
  effort = performance.now() - begin;
}

/** Tells views their size, and pictures that they have loaded. */
function tellOf(node) {
  const { props, family, name } = node;
  const box = boxOf(node);
  const isNew = ['x', 'y', 'width', 'height'].some((key) => family.told?.[key] !== box[key]);
  family.told = box;
  if (props.onLayout && isNew) fire(node, 'topLayout', { layout: { ...box } });
  if (isField(node)) tellOfContent(node);
  if (name === 'RNCSafeAreaProvider' && isNew) fire(node, 'topInsetsChange', { insets: BARS, frame: { ...box } });
  if (/Image(View)?$/.test(name) && !name.startsWith('RNSVG') && family.shows !== addressOf(node)) {
    family.shows = addressOf(node);
    const way = name.startsWith('ViewManagerAdapter') ? 'on' : 'top';
    pictureOf(node).then((picture) => {
      if (!picture) return fire(node, `${way}Error`, { error: 'It can’t be had' });
      const { width, height } = picture;
      fire(node, `${way}Load`, { source: { width, height, uri: '', url: '' }, cacheType: 'none' });
    });
  }
  if (name === 'RNSVGImage') pictureOf(node);
  if (props.newSource?.uri && !family.hasLoaded) {
    family.hasLoaded = true;
    setTimeout(() => browse(node), 5);
  }
  for (const child of node.children) tellOf(child);
}

/** Tells a field how high its text is: some grow with it. */
function tellOfContent(node) {
  const contentSize = contentOf(node);
  if (contentSize.height === node.family.content?.height) return;
  node.family.content = contentSize;
  fire(node, 'topContentSizeChange', { contentSize });
}

/** Loads a web page. Android's view counts the blank page before it as history. */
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

let lastRest = 0;
/** A touch just after a list has moved would only stop the list. */
export const isStill = () => performance.now() - lastRest > 50;

/** Scrolls a list to a place, at once. */
function scroll(node, wanted) {
  layNow(); // it is as long as what was drawn last
  const [{ width, height }, content] = [boxOf(node), boxOf(node.children.at(-1))];
  const within = (place = 0, most = 0) => Math.max(0, Math.min(place, most));
  const contentOffset = { x: within(wanted.x, content.width - width), y: within(wanted.y, content.height - height) };
  node.family.offset = contentOffset;
  const event = {
    contentOffset,
    contentSize: content,
    layoutMeasurement: boxOf(node),
    contentInset: {},
    zoomScale: 1,
  };
  for (const type of ['topScroll', 'topMomentumScrollEnd']) fire(node, type, event);
  lastRest = performance.now();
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

export const fields = (nodes) => [...seen(nodes)].filter(({ name }) => /TextInput/.test(name));

const pause = (ms) => new Promise((done) => setTimeout(done, ms));

/** A finger on a view, for so many milliseconds. A short tap meets what is there, whatever is renewed meanwhile. */
export async function touch(node, ms = 0) {
  const { x, y, width, height } = placeOf(node);
  const [pageX, pageY] = [x + width / 2, y + height / 2];
  const finger = { target: node.tag, identifier: 1, pageX, pageY, locationX: 5, locationY: 5, force: 1 };
  const tell = (type, isDown) => {
    const here = { ...finger, screenX: pageX, screenY: pageY, timestamp: performance.now() };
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

/** Focuses a field and opens the keyboard. */
export function enterField(node, height) {
  fire(node, 'topFocus');
  raiseKeyboard(height);
}
export function leaveField(node) {
  fire(node, 'topBlur');
  raiseKeyboard(0);
}

/** What a keyboard does with each key: the field holds `text` from now on. */
export function typeText(node, text) {
  node.family.events = (node.family.events ?? 0) + 1;
  fire(node, 'topChange', { text, eventCount: node.family.events });
}
