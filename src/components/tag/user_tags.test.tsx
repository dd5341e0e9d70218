import { render } from '@testing-library/react';
import type { ReactElement } from 'react';
import { expect, test } from 'vitest';
import type { IconName } from '#/base/views/icon';
import { iconPaths } from '#/base/views/icon_paths';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserNobleInfo } from '#/model/user_details';
import {
  AreaTagWidget,
  AreaTagWithCustomizeWidget,
  GeneralTag,
  HostRoleLevelTag,
  NobleTagWidget,
  RealNameCertTagWidget,
  SexAgeTagWidget,
  UserLevelTagWidget,
} from './user_tags';

/** Pictures by their names, then the words. */
function seen(tag: ReactElement) {
  const { container, unmount } = render(tag);
  const pictures = [...container.querySelectorAll('img')].map(({ src }) => src.replace(/.*\/|(@\dx)?\.png/g, ''));
  const isDrawn = (name: IconName) => container.querySelector(`path[d="${iconPaths[name][0]?.[0]}"]`);
  const icons = (['gender-male-bold', 'gender-female-bold'] as const).filter(isDrawn);
  const all = [...pictures, ...icons, container.textContent].filter(Boolean).join(' ');
  unmount();
  return all;
}

const host = (role: number, roleLevel: number, gender: Gender) => (
  <HostRoleLevelTag user={new UserInfo({ role, roleLevel, gender })} />
);
const level = (value: number) => <UserLevelTagWidget level={value} height={16} />;
const noble = (value: number) => <NobleTagWidget noble={new UserNobleInfo({ noble: value })} />;
const certified = (isRealName: boolean, isRealPerson: boolean) => (
  <RealNameCertTagWidget isRealName={isRealName} isRealPerson={isRealPerson} />
);

test.each<[ReactElement, string]>([
  [<SexAgeTagWidget key="" age={30} gender={Gender.male} height={14} />, 'gender-male-bold 30'],
  [<SexAgeTagWidget key="" age={999} gender={Gender.unknown} height={14} />, 'gender-female-bold 保密'],
  [<AreaTagWidget key="" text="黑龙江·哈尔滨" height={14} />, '黑龙江'],
  [<AreaTagWidget key="" text="" height={14} />, ''],
  [<AreaTagWithCustomizeWidget key="" text="黑龙江·哈尔滨" height={14} />, '黑龙江·哈尔滨'],
  [<GeneralTag key="" text="" color="red" />, ''],
  [level(-1), 'level_tag_bg_1_9 level_tag_icon_1_9 -1'],
  [level(9), 'level_tag_bg_1_9 level_tag_icon_1_9 9'],
  [level(10), 'level_tag_bg_10_24 level_tag_icon_10_24 10'],
  [level(25), 'level_tag_bg_25_39 level_tag_icon_25_39 25'],
  [level(40), 'level_tag_bg_40_59 level_tag_icon_40_59 40'],
  [level(60), 'level_tag_bg_60_79 level_tag_icon_60_79 60'],
  [level(80), 'level_tag_bg_80 level_tag_icon_80 80'],
  [noble(0), ''],
  [noble(3), ''],
  [noble(1), 'noble_tag_1'],
  [noble(32), 'noble_tag_32'],
  [certified(true, true), 'user_message_high_tips'],
  [certified(false, true), 'user_message_base_tips'],
  [certified(true, false), ''],
  [host(0, 2, Gender.female), ''],
  [host(1, 0, Gender.female), 'mine_normal_femal'],
  [host(1, 1, Gender.male), 'mine_high_male'],
  [host(1, 2, Gender.unknown), 'mine_top_male'],
  [host(1, 5, Gender.male), 'mine_normal_femal'],
])('tag %#', (tag, expected) => {
  expect(seen(tag)).toBe(expected);
});
