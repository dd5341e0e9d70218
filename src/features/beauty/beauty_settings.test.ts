import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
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
afterEach(() => {
  told.length = 0;
  config.beautyEnable = true;
  config.reset();
});

const white = () => beautySettings.beautyParamsList.map((params) => params.white);
const ofPresets = presets.map((preset) => preset.white);

test('a user tunes a preset, and has it again after the next one was here', async () => {
  await beautySettings.initBeauty(1);
  await beautySettings.choose(2);
  await beautySettings.setStrength('white', 0.9);
  await beautySettings.setStrength('jaw', 0.1);
  expect(told.slice(2)).toEqual([
    ['white', { value: 0.9 }],
    ['jaw', { value: 0.1 }],
  ]);
  expect(beautySettings.saveBeauty(1)).toBe(true);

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

test('the camera starts again while he still tunes: nothing is lost', async () => {
  setBeautyParams(3, ['{}', '{}']);
  await beautySettings.initBeauty(3);
  await beautySettings.choose(1);
  await beautySettings.setStrength('white', 0.7);
  await beautySettings.initBeauty(3);
  expect([beautySettings.currentIndex, beautySettings.beautyParams.white]).toEqual([1, 0.7]);
});

test.each([
  ['broken', ['{'], ofPresets],
  ['of wrong types', ['{"white":"1"}'], ofPresets],
  ['too few', ['{"white":1}'], ofPresets.with(0, 1)],
])('stored settings that are %s cost nobody the filter', async (_, stored, expected) => {
  setBeautyParams(4, stored);
  await beautySettings.initBeauty(5);
  await beautySettings.initBeauty(4);
  expect([white(), told.length]).toEqual([expected, 2]);
});

test('without a filter, nothing is told', async () => {
  config.beautyEnable = false;
  await beautySettings.initBeauty(1);
  expect(told).toEqual([]);
});

test('the configuration brings presets of its own', async () => {
  config.defaultBeautyParams = [{ white: 0.33 }];
  await beautySettings.initBeauty(6);
  expect([beautySettings.beautyParams.white, beautySettings.beautyParams.mouth]).toEqual([0.33, 0.5]);
});

test('what comes when the camera runs already is used at once; his own changes stay', async () => {
  const hear = async () => {
    emiter.emit('update_user_select_info');
    await vi.waitFor(() => expect(told.at(-1)?.[0]).toBe('shape'));
    return told.splice(0);
  };
  await beautySettings.initBeauty(7);
  config.defaultBeautyParams = [{ white: 0.33 }];
  expect((await hear()).slice(1)).toEqual([
    ['all', { beautyParams: expect.objectContaining({ white: 0.33 }) }],
    ['shape', { enable: true }], // until the server says no
  ]);
  await beautySettings.setStrength('white', 0.8);
  config.defaultBeautyParams = [{ white: 0.44 }];
  await hear();
  expect(beautySettings.beautyParams.white).toBe(0.8);
});
