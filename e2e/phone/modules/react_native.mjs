import { createRequire } from 'node:module';
import { app, error, guarded, uncaught } from '../engine.mjs';
import { BARS, SCALE, SIZE } from '../glass.mjs';
import { provide, provideSpecs } from '../native.mjs';
import { ask, canAsk, isAllowed, kindOf, onCover } from '../permissions.mjs';
import { isIos, ofInterface } from '../sources.mjs';
import { animated } from './animated.mjs';
import { disk, memoryOf } from './memory.mjs';

/** React Native's own modules: react-native/src/private holds their interfaces. */
const { WebSocket } = createRequire(`${process.cwd()}/package.json`)('ws');

// React Native's way from its native half into the app.
const callable = new Map();
Object.assign(app, {
  RN$Bridgeless: true,
  RN$registerCallableModule: (name, get) => callable.set(name, get),
});
export const call = (name, method, ...args) =>
  guarded(() =>
    callable
      .get(name)()
      [method](...args),
  );

/** Tells the app something by itself: a key, a state, what a socket received. */
export const tell = (event, ...args) => call('RCTDeviceEventEmitter', 'emit', event, ...args);

/** How much of the screen the keyboard covers. */
export let keyboardHeight = 0;
/** An iPhone also announces the keyboard beforehand. Android doesn't count its own bar in the height. */
export function raiseKeyboard(height) {
  keyboardHeight = height;
  const way = height ? 'Show' : 'Hide';
  const own = isIos || !height ? height : height - BARS.bottom;
  const endCoordinates = { height: own, width: SIZE.width, screenX: 0, screenY: SIZE.height - height };
  const event = { duration: 0, easing: 'keyboard', endCoordinates };
  if (isIos) tell(`keyboardWill${way}`, event);
  setTimeout(() => tell(`keyboardDid${way}`, event), isIos ? 250 : 0);
}

export const ROOT = 1;
export const begin = () =>
  call('AppRegistry', 'runApplication', 'main', { rootTag: ROOT, initialProps: {}, fabric: true });

const dimensions = { window: { ...SIZE, scale: SCALE, fontScale: 1 }, screen: { ...SIZE, scale: SCALE, fontScale: 1 } };
const version = { major: 0, minor: 86, patch: 3 };
const sockets = new Map();
/** Tasks of the background that the app has ended. */
export const ended = new Set();
/** Addresses that the app had other apps open. */
export const openedOutside = [];

/** In front, or behind other apps. */
const state = { app: 'active' };
export const isInFront = () => state.app === 'active';

/** The user looks at something else, or comes back. */
export function turnTo(...states) {
  for (const app_state of states) {
    state.app = app_state;
    tell('appStateDidChange', { app_state });
  }
}

/** While the system asks for a permission, the app is in the background on Android, and inactive on an iPhone. */
onCover((isCovered) => turnTo(isCovered ? (isIos ? 'inactive' : 'background') : 'active'));

async function requestPermission(kind) {
  await ask(kind);
  if (isAllowed(kind)) return 'granted';
  return canAsk(kind) ? 'denied' : 'never_ask_again';
}

const links = {
  getInitialURL: async () => new URLSearchParams(process.env.PAGE).get('link'),
  canOpenURL: async () => true,
  openURL: async (address) => void openedOutside.push(address),
  openSettings: async () => void openedOutside.push('the settings'),
};

const common = {
  SourceCode: {
    getConstants: () => ({ scriptURL: isIos ? 'file:///main.jsbundle' : 'assets://index.android.bundle' }),
  },
  I18nManager: { getConstants: () => ({ isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'zh_CN' }) },
  AppState: {
    getConstants: () => ({ initialAppState: state.app }),
    getCurrentAppState: (answer) => answer({ app_state: state.app }),
  },
  Appearance: { getColorScheme: () => 'light' },
  DeviceInfo: { getConstants: () => ({ Dimensions: dimensions, isEdgeToEdge: true }) },
  ExceptionsManager: { reportException: ({ message, isFatal }) => isFatal && uncaught.push(message) },
  BlobModule: { getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'blobs' }) },
  WebSocketModule: {
    connect(address, protocols, _options, id) {
      const socket = new WebSocket(address, protocols ?? []);
      sockets.set(id, socket);
      socket.on('open', () => tell('websocketOpen', { id, protocol: '' }));
      socket.on('message', (data) => tell('websocketMessage', { id, type: 'text', data: String(data) }));
      socket.on('close', (code, reason) => tell('websocketClosed', { id, code, reason: String(reason) }));
      socket.on('error', ({ message }) => tell('websocketFailed', { id, message }));
    },
    send: (message, id) => sockets.get(id)?.send(message),
    close: (_code, _reason, id) => sockets.get(id)?.close(),
  },
  ImageLoader: {
    getSize: async () => (isIos ? [100, 100] : { width: 100, height: 100 }),
    prefetchImage: async () => true,
  },
  UIManager: { getConstants: () => ({}), getDefaultEventTypes: () => [] },
  NativeAnimatedModule: animated,
  NativeAnimatedTurboModule: animated,
  NativeMicrotasksCxx: { queueMicrotask: (work) => queueMicrotask(() => guarded(work)) },
  NativeReactNativeFeatureFlagsCxx: {},
  NativeIdleCallbacksCxx: {
    requestIdleCallback: (work) =>
      setTimeout(() => guarded(() => work({ didTimeout: false, timeRemaining: () => 10 })), 5),
  },
  NativeDOMCxx: {
    linkRootNode: () => ({}),
    getChildNodes: () => [],
    isConnected: () => true,
    getTagName: () => 'RN:View',
    getOffset(node) {
      let place = [0, 0];
      app.nativeFabricUIManager.measure(node, (...measured) => {
        place = measured;
      });
      return [null, place[1], place[0]];
    },
    getScrollPosition: () => [0, 0],
    getScrollSize: (node) => app.nativeFabricUIManager.getBoundingClientRect(node).slice(2),
    getInnerSize: (node) => app.nativeFabricUIManager.getBoundingClientRect(node).slice(2),
    getBoundingClientRect: (node) => app.nativeFabricUIManager.getBoundingClientRect(node),
    measure: (node, done) => app.nativeFabricUIManager.measure(node, done),
    measureInWindow: (node, done) => app.nativeFabricUIManager.measureInWindow(node, done),
    measureLayout: (...args) => app.nativeFabricUIManager.measureLayout(...args),
  },
  NativePerformanceCxx: { now: () => performance.now() },
  ...{ Networking: {}, FileReaderModule: {}, Vibration: {}, ShareModule: {}, LogBox: {}, SoundManager: {} },
};

const systems = {
  android: () => ({
    PlatformConstants: {
      getConstants: () => ({
        reactNativeVersion: version,
        Version: 35,
        Release: '15',
        Model: 'Phone',
        uiMode: 'normal',
      }),
    },
    StatusBarManager: { getConstants: () => ({ HEIGHT: BARS.top, DEFAULT_BACKGROUND_COLOR: 0 }) },
    DeviceEventManager: { invokeDefaultBackPressHandler: () => void openedOutside.push('the home screen') },
    IntentAndroid: links,
    PermissionsAndroid: {
      checkPermission: async (name) => isAllowed(kindOf(name)),
      requestPermission: async (name) => requestPermission(kindOf(name)),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: (answer) => answer(false),
      isTouchExplorationEnabled: (answer) => answer(false),
    },
    ...{
      ToastAndroid: { getConstants: () => ({ SHORT: 0, LONG: 1 }) },
      HeadlessJsTaskSupport: { notifyTaskFinished: (task) => void ended.add(task) },
    },
    DialogManagerAndroid: { getConstants: () => ({ buttonClicked: 'buttonClicked', dismissed: 'dismissed' }) },
  }),
  ios: () => ({
    PlatformConstants: {
      getConstants: () => ({
        reactNativeVersion: version,
        osVersion: '18.2',
        systemName: 'iOS',
        interfaceIdiom: 'phone',
      }),
    },
    StatusBarManager: {
      getConstants: () => ({ HEIGHT: BARS.top }),
      getHeight: (answer) => answer({ height: BARS.top }),
    },
    LinkingManager: links,
    SettingsManager: { getConstants: () => ({ settings: { AppleLocale: 'zh_CN' } }) },
    AccessibilityManager: { getCurrentReduceMotionState: (answer) => answer(false) },
    ...{ KeyboardObserver: {}, AlertManager: {}, ActionSheetManager: {} },
  }),
};

provideSpecs('node_modules/react-native/src/private', { ...common, ...systems[isIos ? 'ios' : 'android']() });
provideSpecs('node_modules/react-native-svg/src/fabric', { RNSVGSvgViewModule: {}, RNSVGRenderableModule: {} });
provideSpecs('node_modules/react-native-webview/src', { RNCWebViewModule: {} });
provideSpecs('node_modules/react-native-safe-area-context/src/specs', {
  // Android's window may not be there yet.
  RNCSafeAreaContext: {
    getConstants: () => ({ initialWindowMetrics: isIos ? { insets: BARS, frame: { x: 0, y: 0, ...SIZE } } : null }),
  },
});
// expo-modules-core/android/src/main/java/expo/modules/adapters/react, ios/Core/ExpoBridgeModule.swift
provide('ExpoModulesCore', { installModules: false }, { installModules: () => true });

// Views with a manager of the old kind: react-native-webrtc's, and the app's own.
const video = {
  Manager: 'RTCVideoView',
  NativeProps: { streamURL: 'String', mirror: 'boolean', objectFit: 'String', zOrder: 'number' },
  bubblingEventTypes: {},
  directEventTypes: { topDimensionsChange: { registrationName: 'onDimensionsChange' } },
};
const innerScroll = { Manager: 'MorvaInnerScroll', NativeProps: {}, bubblingEventTypes: {}, directEventTypes: {} };
const older = isIos ? { RTCVideoView: video } : { RTCVideoView: video, MorvaInnerScroll: innerScroll };
Object.assign(app, {
  RN$LegacyInterop_UIManager_getConstants: () =>
    isIos ? older : { ViewManagerNames: Object.keys(older), LazyViewManagersEnabled: true },
  RN$LegacyInterop_UIManager_getConstantsForViewManager: (name) => older[name] ?? null,
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({ bubblingEventTypes: {}, directEventTypes: {} }),
});

// react-native-mmkv, by way of react-native-nitro-modules
const kept = memoryOf('preferences');
const mmkv = 'node_modules/react-native-mmkv/src/specs';
const checked = (name, fake) => {
  const own = ofInterface(`${mmkv}/${name}.nitro.ts`, name);
  for (const key of Object.keys(fake)) if (!(key in own)) throw new Error(`${name} has no ${key}`);
  return { ...Object.fromEntries(Object.keys(own).map((key) => [key, () => {}])), ...fake };
};
const store = checked('MMKV', {
  getString: (key) => kept[key],
  set(key, value) {
    if (disk.isFull) throw error(`Failed to set value for key "${key}"!`);
    kept[key] = value;
  },
  remove: (key) => key in kept && delete kept[key],
  contains: (key) => key in kept,
  getAllKeys: () => Object.keys(kept),
});
const hybrids = {
  MMKVFactory: checked('MMKVFactory', { createMMKV: () => store, initializeMMKV() {} }),
  MMKVPlatformContext: checked('MMKVPlatformContext', {
    getBaseDirectory: () => '/',
    getAppGroupDirectory: () => undefined,
  }),
};
provide(
  'NitroModules',
  { install: false },
  {
    install() {
      app.NitroModulesProxy = {
        createHybridObject: (name) => hybrids[name],
        hasHybridObject: (name) => name in hybrids,
      };
    },
  },
);
