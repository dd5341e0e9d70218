import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UpdateCheckModel } from '#/model/app_store';
import { Dadavav } from '#/model/dadavav';
import { connectivity } from '#/platform/device/connectivity';
import * as installer from '#/platform/device/installer';
import { files } from '#/platform/storage/files';
import { encrypt } from '#/utils/encrypt';
import { setUpdateDialogPopLastTime } from '#/utils/prefs/login';
import { AutoUpdate } from './auto_update';

const config = DorvZTConfigManager.instance;
const PACKAGE = 'the package';
const ADDRESS = 'https://updates.invalid/app.apk';
const DAYS = 259_200_000;
const NOW = Date.UTC(2026, 5, 1);

const build = (told: Partial<UpdateCheckModel> = {}) =>
  new UpdateCheckModel({
    updateNum: 121,
    url: ADDRESS,
    apkFileSize: PACKAGE.length,
    apkFileMd5: encrypt.getMd5(PACKAGE),
    ...told,
  });
const onIphone = () => vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
const fetched = () => vi.mocked(files.download).mock.calls.length;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: NOW });
  Dadavav.instance.buildNumber = '120';
  config.versionUpdateCheckResultOnAppStart = build();
  await files.remove(`${files.documents}/app_update`);
  vi.spyOn(files, 'download').mockImplementation((_, path) => files.write(path, PACKAGE));
  vi.spyOn(connectivity, 'current').mockResolvedValue('wifi');
});
afterEach(() => {
  config.versionUpdateCheckResultOnAppStart = undefined;
  config.versionUpdateTypeOnAppStart = 0;
  setUpdateDialogPopLastTime(0);
});

test.each<[type: number, told: Partial<UpdateCheckModel>, closedBefore: number, android: boolean, ios: boolean]>([
  [0, {}, NOW, false, false],
  [1, {}, 0, true, true],
  [2, {}, 0, true, true],
  [2, { updateNum: 120 }, NOW, false, false],
  [2, { url: '' }, NOW, false, false],
  [3, {}, NOW, false, false], // first it has to be fetched
  [3, { apkFileMd5: '' }, NOW, false, false], // a package is of no use without its digest
  [4, {}, DAYS, false, false],
  [4, {}, DAYS + 1, true, true],
  [5, {}, NOW, false, true],
  [6, {}, NOW, false, false],
])('type %d with %o, closed %d ms ago, is offered: %s on Android, %s on iPhones', async (...row) => {
  const [type, told, closedBefore, android, ios] = row;
  config.versionUpdateTypeOnAppStart = type;
  config.versionUpdateCheckResultOnAppStart = build(told);
  setUpdateDialogPopLastTime(NOW - closedBefore);
  expect(await AutoUpdate.canPopUpdateDialog()).toBe(android);
  onIphone();
  expect(await AutoUpdate.canPopUpdateDialog()).toBe(ios);
});

test('a silent update is offered once it is there, which costs no mobile data', async () => {
  config.versionUpdateTypeOnAppStart = 3;
  vi.mocked(connectivity.current).mockResolvedValueOnce('mobile');
  expect([await AutoUpdate.canPopUpdateDialog(), fetched()]).toEqual([false, 0]);
  expect(await AutoUpdate.canPopUpdateDialog()).toBe(false);
  await vi.waitFor(async () => expect(await AutoUpdate.canPopUpdateDialog()).toBe(true));
  expect(fetched()).toBe(1);
});

test.each<[what: string, told: Partial<UpdateCheckModel>, content: string, installs: boolean]>([
  ['the announced package', {}, PACKAGE, true],
  ['one whose digest is in capitals', { apkFileMd5: encrypt.getMd5(PACKAGE).toUpperCase() }, PACKAGE, true],
  ['another one', {}, 'the packagf', false],
  ['a part of it', {}, 'the pack', false],
  ['one that can’t be checked', { apkFileMd5: '' }, PACKAGE, false],
])('%s', async (_, told, content, installs) => {
  const heard: string[] = [];
  emiter.on('update_installing', () => heard.push('installing'));
  emiter.on('update_failed', () => heard.push('failed'));
  const install = vi.spyOn(installer, 'installPackage').mockResolvedValue();
  vi.mocked(files.download).mockImplementation((_url, path) => files.write(path, content));
  config.versionUpdateCheckResultOnAppStart = build(told);
  await AutoUpdate.executeUpdate();
  expect([heard, install.mock.calls.length]).toEqual([[installs ? 'installing' : 'failed'], installs ? 1 : 0]);
  emiter.off('update_installing');
  emiter.off('update_failed');
});

test('a phone keeps one package, and not that of each update it has had', async () => {
  const folder = `${files.documents}/app_update`;
  await files.write(`${folder}/old.apk`, PACKAGE);
  vi.spyOn(installer, 'installPackage').mockResolvedValue();
  await AutoUpdate.executeUpdate();
  expect(await files.list(folder)).toEqual([`${encrypt.getMd5(PACKAGE)}.apk`]);
});

test('a check by hand that gets no answer says so, and forgets no update that is due', async () => {
  config.versionUpdateTypeOnAppStart = 1;
  const ask = vi.spyOn(ztAction, 'doGetDynConfigByKeys');
  ask.mockResolvedValueOnce(new ApiResponse(-1));
  expect([await AutoUpdate.tryUpdateManual(), AutoUpdate.isForeUpdate]).toEqual([undefined, true]);
  ask.mockResolvedValueOnce(new ApiResponse(0, '', { configs: [] }));
  expect(await AutoUpdate.tryUpdateManual()).toBe(false);
  const entry = (onoff: number, update_num: number) => {
    const configs = [{ key: 'version_check_manual_halvinost', onoff, data: { update_num, url: ADDRESS } }];
    ask.mockResolvedValueOnce(new ApiResponse(0, '', { configs }));
  };
  entry(0, 130);
  expect(await AutoUpdate.tryUpdateManual()).toBe(false);
  entry(1, 130);
  expect([await AutoUpdate.tryUpdateManual(), AutoUpdate.checkResult?.updateNum]).toEqual([true, 130]);
});
