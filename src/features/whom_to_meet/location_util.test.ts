import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { provideMethods } from '#/platform/channel';
import { PrefX } from '#/utils/pref_x';
import { setCurrentUserLocationInfo } from '#/utils/prefs/login';
import { LocationUtil } from './location_util';

let place: object;
let allowed: boolean;
let questions = 0;
const reported: string[][] = [];

beforeEach(() => {
  questions = 0;
  reported.length = 0;
  allowed = true;
  place = { longitude: '120.1', latitude: '30.2', province: '浙江省', city: '杭州市', district: '西湖区' };
  Fetcher.longitude = Fetcher.latitude = '';
  PrefX.remove('key_location_permission_granted');
  vi.spyOn(ztAction, 'updateLogId').mockResolvedValue();
  vi.spyOn(loginAction, 'uploadGeopos').mockImplementation(async (...names) => {
    reported.push(names);
    return new ApiResponse(0);
  });
  provideMethods('dorv_location', () => ({
    hasLocationPermission: () => allowed,
    requestLocationPermission() {
      questions++;
      return false;
    },
    updateAMapLocation: () => place,
  }));
});
afterEach(() => {
  Fetcher.longitude = Fetcher.latitude = '';
});

test('the place is looked up once on each phone, and again when the user wants it', async () => {
  expect([await LocationUtil.updateLocation(), await LocationUtil.updateLocation()]).toEqual([true, false]);
  expect(await LocationUtil.updateLocation(true)).toBe(true);
  expect([Fetcher.longitude, Fetcher.latitude, reported]).toEqual([
    '120.1',
    '30.2',
    [
      ['浙江省', '杭州市', '西湖区'],
      ['浙江省', '杭州市', '西湖区'],
    ],
  ]);
});

test.each([
  ['refuses', () => (allowed = false), 1],
  ['is nowhere', () => (place = { longitude: '120.1' }), 0],
  ['makes no sense', () => (place = { ...place, city: 7 }), 0],
])('where the phone %s, the server looks at the network address instead', async (_, go, asked) => {
  setCurrentUserLocationInfo(['1', '2']);
  LocationUtil.loadLastUpdatedLocationCache();
  go();
  expect(await LocationUtil.requestLocationUpdateInSilentMode()).toBe(false);
  expect([questions, Fetcher.longitude]).toEqual([0, '1']);
  expect(await LocationUtil.updateLocation()).toBe(false);
  expect([questions, reported, Fetcher.longitude]).toEqual([asked, [['', '', '']], '']);
});

test.each([
  ['', '浙江·杭州'],
  ['四川·成都', '四川·成都'],
])('a user whose home is "%s" afterwards has the home %s', async (location, found) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ location });
  vi.spyOn(Dadavav.instance, 'doUpdateCurrentLoginUserInfo').mockImplementation(
    async () => void Dadavav.instance.changeUser((me) => Object.assign(me, { location: '浙江·杭州' })) as undefined,
  );
  await LocationUtil.updateLocation(true);
  await vi.waitFor(() => expect(Dadavav.instance.currentLogonUser?.location).toBe(found));
  Dadavav.instance.currentLogonUser = undefined;
});
