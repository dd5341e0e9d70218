import { randomFillSync, randomUUID } from 'node:crypto';
import { copyFileSync, readFileSync } from 'node:fs';
import { error } from '../engine.mjs';
import { provideExpo } from '../native.mjs';
import { ask, demand } from '../permissions.mjs';
import { isIos } from '../sources.mjs';
import { folders } from './files.mjs';
import { disk, memoryOf } from './memory.mjs';

/** The smaller modules of Expo. */
const { expo: config } = JSON.parse(readFileSync('app.json', 'utf8'));
provideExpo('ExponentConstants', {
  constants: {
    ...{ executionEnvironment: 'bare', sessionId: '1', statusBarHeight: 24, systemFonts: [], deviceName: 'Phone' },
    // Where the stand-in server is: one port below the bundler that a development build was loaded from.
    manifest: JSON.stringify({ ...config, hostUri: `localhost:${Number(process.env.PORT) + 1}` }),
    platform: isIos ? { ios: { buildNumber: '1' } } : { android: { versionCode: 1 } },
  },
});
provideExpo('ExpoApplication', {
  constants: {
    ...{ applicationName: config.name, applicationId: config.android.package },
    ...{ nativeApplicationVersion: config.version, nativeBuildVersion: '1' },
    ...(!isIos && { androidId: 'abcdef0123456789' }),
  },
});
provideExpo('ExpoDevice', {
  constants: {
    ...{ isDevice: true, manufacturer: 'Maker', modelName: 'Phone', osVersion: '18' },
    ...(isIos ? { modelId: 'iPhone14,2' } : { platformApiLevel: 35 }),
  },
});
provideExpo('ExpoCrypto', {
  getRandomValues: (into) => void randomFillSync(new Uint8Array(into.buffer, into.byteOffset, into.byteLength)),
  randomUUID: () => randomUUID(),
});

/** Why the screen stays on. */
export const awake = new Set();
provideExpo('ExpoKeepAwake', {
  activate: async (reason) => void awake.add(reason),
  deactivate: async (reason) => void awake.delete(reason),
});

const secrets = memoryOf('secrets');
provideExpo('ExpoSecureStore', {
  getValueWithKeyAsync: async (key) => secrets[key] ?? null,
  async setValueWithKeyAsync(value, key) {
    if (disk.isFull) throw error('Could not write a value to SecureStore');
    secrets[key] = value;
  },
  async deleteValueWithKeyAsync(key) {
    delete secrets[key];
  },
});

provideExpo('ExpoLocation', {
  async getCurrentPositionAsync() {
    if (!isIos) throw error("Google's services are missing on this phone");
    demand('location');
    return { coords: { longitude: 121.47, latitude: 31.23 }, timestamp: Date.now() };
  },
  reverseGeocodeAsync: async () => [{ country: '中国', region: '上海市', city: '上海市', district: '黄浦区' }],
});

/** The gallery holds as many pictures as the app wants, and its user takes them all. */
provideExpo('ExponentImagePicker', {
  launchImageLibraryAsync: async ({ selectionLimit = 1 }) => taken(selectionLimit),
  async launchCameraAsync() {
    if (!isIos) await ask('camera'); // ImagePickerModule.kt, ensureCameraPermissionsAreGranted
    demand('camera');
    return taken(1);
  },
});

function taken(count) {
  const assets = Array.from({ length: count }, () => {
    const file = `${folders.cache}/${randomUUID()}.png`;
    copyFileSync('assets/icon.png', file);
    return { uri: `file://${file}`, width: 1024, height: 1024, type: 'image' };
  });
  return { canceled: false, assets };
}

/** The phone's own album. */
export const album = [];
provideExpo('ExpoMediaLibraryNext', {
  statics: {
    Asset: {
      async create(address) {
        demand('album');
        album.push(address);
      },
    },
  },
});

const size = { width: 512, height: 512 };
class Image {
  async saveAsync() {
    const file = `${folders.cache}/${randomUUID()}.jpg`;
    copyFileSync('assets/icon.png', file);
    return { uri: `file://${file}`, ...size };
  }
}
const manipulator = provideExpo('ExpoImageManipulator', {
  classes: {
    Image,
    Context: class {
      resize() {
        return this;
      }
      crop() {
        return this;
      }
      async renderAsync() {
        return new manipulator.Image();
      }
    },
  },
  manipulate: (address) => new manipulator.Context(address),
});
provideExpo('ExpoImage', { prefetch: async () => true, loadAsync: async () => ({ ...size, scale: 1 }) });
