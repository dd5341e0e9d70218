import { beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav, type Route } from '#/base/navigation';
import { agesOf } from '#/components/answers/ages';
import { promptAtOnce } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { DorvLocationInfo } from '#/plugins/dorv_location/dorv_location';
import * as prefs from '#/utils/prefs/login';
import { LocationUtil } from './location_util';
import { SelectAgeAndAreaManager as manager } from './select_age_and_area_manager';
import * as pops from './switch_location_pop';

const login = (user: Partial<UserInfo> = {}) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, ...user });
};
const change = vi.fn();

beforeEach(() => {
  login();
  prefs.setLastSelectAge('');
  prefs.setLastSelectArea('');
  prefs.setIgnoreFilterLocation('');
  emiter.off('update_user_area_age');
  emiter.on('update_user_area_age', change);
  change.mockReset();
});

test.each<[string, Partial<UserInfo>, string, string]>([
  ['as told', { friendAges: '26-35周岁' }, '26 - 35 岁', '26-35'],
  ['as told, within what is allowed', { friendAges: '16-80周岁' }, '18 - 75 岁', '18-75'],
  ['a single one', { friendAges: '30-30周岁' }, '30 岁', '30'],
  ['told in a way that says nothing', { friendAges: '25周岁' }, '18 - 75 岁', '18-75'],
  ['around hers', { age: 28, gender: Gender.female }, '25 - 35 岁', '25-35'],
  ['around his', { age: 22 }, '18 - 25 岁', '18-25'],
  ['around those of the old', { age: 90 }, '75 岁', '75'],
  ['without an age', { age: 999 }, '26 - 35 岁', '26-35'],
  ['with an age of nobody', { age: 0 }, '26 - 35 岁', '26-35'],
])('ages %s', (_, user, text, param) => {
  login(user);
  expect([manager.getSelectAge(), manager.getRequestAgeParam()]).toEqual([text, param]);
});

test('a choice of ages stands in its own form, and comes back to the wheels', () => {
  manager.chooseAges(agesOf('[40岁, 30岁]'));
  expect([manager.getSelectAge(), manager.getRequestAgeParam()]).toEqual(['30-40岁', '30-40']);
  expect(change).toHaveBeenCalledWith({ friend_ages: '30-40岁' });
  expect(['30-40岁', '26 - 35 岁', '30岁', '996 - 75 岁', '不限'].map(agesOf)).toEqual([
    { min: 30, max: 40 },
    { min: 26, max: 35 },
    { min: 30, max: 30 },
    { min: 75, max: 75 },
    { min: 18, max: 75 },
  ]);
});

test.each<[Partial<UserInfo>, string, string]>([
  [{ friendLocations: '不限', location: '北京市' }, '全部', '不限'],
  [{ friendLocations: '内蒙古自治区·包头市' }, '内蒙古', '内蒙古自治区'],
  [{ location: '浙江·杭州' }, '浙江', '浙江省'],
  [{}, '全部', '不限'],
])('%o looks for people in %s', (user, area, param) => {
  login(user);
  expect([manager.getSelectArea(), manager.getRequestAreaParam()]).toEqual([area, param]);
});

test('an area that was only confirmed is not told where the profile has one', () => {
  login({ friendLocations: '不限' });
  manager.chooseArea('全部', false);
  manager.chooseArea('广西', true);
  login();
  manager.chooseArea('全部', false);
  expect(change.mock.calls).toEqual([[{}], [{ friend_locations: '广西壮族自治区' }], [{ friend_locations: '全部' }]]);
});

test('offers another province once, and only where it is news', async () => {
  const located = (province: string) => {
    LocationUtil.lastUpdatedLocation = new DorvLocationInfo({ province }) as never;
  };
  promptAtOnce();
  vi.spyOn(nav, 'current', 'get').mockReturnValue({ name: '/index' } as Route);
  const asked = vi.spyOn(pops, 'showSwitchLocationPop').mockResolvedValue(true);
  const offers = async (province: string, area: string, home: string) => {
    located(province);
    prefs.setLastSelectArea(area);
    manager.switchChangeLocation(home);
    await Promise.resolve();
    return asked.mock.calls.length > 0;
  };

  prefs.setIgnoreFilterLocation('江苏');
  expect(await offers('江苏省', '北京', '上海')).toBe(false);
  expect(await offers('浙江省', '浙江', '上海')).toBe(false);
  expect(await offers('浙江省', '北京', '浙江')).toBe(false);
  expect(await offers('浙江省', '全部', '上海')).toBe(false);
  expect(await offers('浙江省', '北京', '火星')).toBe(false);
  expect(await offers('', '北京', '上海')).toBe(false);
  expect(await offers('东京都', '北京', '上海')).toBe(false);

  expect(await offers('浙江省', '北京', '上海')).toBe(true);
  expect(change).toHaveBeenCalledWith({ friend_locations: '浙江省' });
  expect(prefs.getLastSelectArea()).toBe('浙江');
  await offers('江苏省', '北京', '上海');
  expect(asked).toHaveBeenCalledTimes(1);
});
