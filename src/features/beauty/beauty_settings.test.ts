import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { provideMethods } from '#/platform/channel';
import { setBeautyParams } from '#/utils/prefs/live_room';
import { presets } from './beauty_params';
import { beautySettings } from './beauty_settings';

const told: [method: string, args: unknown][] = [];
const keep = (method: string) => (args: unknown) => void told.push([method, args]);
const config = DorvZTConfigManager.instance;

beforeEach(() => {
  provideMethods('com.tesmar.morva/beauty', () => ({
    setBeautyWhite: keep('white'),
    setReshapeJaw: keep('jaw'),
    setFullBeautyParams: keep('all'),
    setFaceReshapeEnable: keep('shape'),
  }));
});
// Emptied in place, as the channel's handlers go on pushing to this same array.
afterEach(() => {
  told.length = 0;
  config.beautyEnable = true;
  config.reset();
});

const white = () => beautySettings.beautyParamsList.map((params) => params.white);
const ofPresets = presets.map((preset) => preset.white);

test('each user of a phone has the presets as they saved them', async () => {
  await beautySettings.initBeauty(1);
  await beautySettings.choose(2);
  await beautySettings.setStrength('white', 0.9);
  await beautySettings.setStrength('jaw', 0.1);
  // The first two entries are the full sets sent by `initBeauty` and `choose`; a single strength
  // is sent alone.
  expect(told.slice(2)).toEqual([
    ['white', { value: 0.9 }],
    ['jaw', { value: 0.1 }],
  ]);
  expect(beautySettings.saveBeauty(1)).toBe(true);

  // User 2 has saved no choice, so this level decides. User 1 gets back the saved 2 in spite of
  // it.
  config.dynamicBeautyLevel = 3;
  await beautySettings.initBeauty(2);
  expect([beautySettings.currentIndex, white()]).toEqual([3, ofPresets]);
  await beautySettings.initBeauty(1);
  expect([beautySettings.currentIndex, white()]).toEqual([2, ofPresets.with(2, 0.9)]);
  expect(told.at(-1)).toEqual([
    'all',
    { beautyParams: expect.objectContaining({ white: 0.9, jaw: 0.1, faceThin: 0.2 }) },
  ]);

  await beautySettings.resetCurrentBeautyParams();
  expect(white()).toEqual(ofPresets);
});

test.each([
  ['broken', ['{'], ofPresets],
  ['of wrong types', ['{"white":"1"}'], ofPresets],
  ['too few', ['{"white":1}'], ofPresets.with(0, 1)],
])('the filter works with stored settings that are %s', async (_, stored, expected) => {
  setBeautyParams(4, stored);
  await beautySettings.initBeauty(5);
  await beautySettings.initBeauty(4);
  // A wrong type discards the whole stored list: the first `white` is the preset's 0.2, not the
  // default 0. Two full sets sent mean that neither start failed.
  expect([white(), told.length]).toEqual([expected, 2]);
});

test('nothing is sent to the filter while the configuration turns it off', async () => {
  config.beautyEnable = false;
  await beautySettings.initBeauty(1);
  expect(told).toEqual([]);
});

test('the configuration can replace a preset', async () => {
  // Replaces the first preset as a whole, so `mouth`, which it doesn't name, takes the record's
  // default of 0.5.
  config.defaultBeautyParams = [{ white: 0.33 }];
  await beautySettings.initBeauty(6);
  expect([beautySettings.beautyParams.white, beautySettings.beautyParams.mouth]).toEqual([0.33, 0.5]);
});

test('the configuration decides whether faces are reshaped', async () => {
  // The listener's work is asynchronous and `emit` doesn't return it, hence the waiting.
  emiter.emit(CONFIG_LOADED);
  await vi.waitFor(() => expect(told).toEqual([['shape', { enable: true }]]));
});
