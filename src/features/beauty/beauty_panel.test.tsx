import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { provideMethods } from '#/platform/channel';
import { getBeautyIndex, getBeautyParams, setBeautyIndex, setBeautyParams } from '#/utils/prefs/live_room';
import { adjustBeauty } from './adjust_beauty';
import { showBeautyPanel } from './beauty_panel';

const white = { setBeautyWhite() {} };

test.each([
  [
    'one that can do everything',
    { ...white, setBeautySmooth() {}, setReshapeEyeEnlarge() {}, setReshapeFaceThin() {} },
    4,
  ],
  ['one that only whitens', white, 1],
  ['none', {}, 0],
])('the panel has a slider for each thing that the filter can change: %s', async (_, filter, count) => {
  provideMethods('com.tesmar.morva/beauty', () => filter);
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  await act(async () => void showBeautyPanel());
  expect(screen.queryAllByRole('slider')).toHaveLength(count);
  expect(screen.queryAllByText('当前设备暂不支持美颜')).toHaveLength(count ? 0 : 1);
});

test('a user without a running camera finds and keeps the stored settings', async () => {
  const { instance } = Dadavav;
  instance.currentLogonUser = new UserInfo({ id: 1 });
  setBeautyParams(1, ['{}', '{"white":0.9}']);
  setBeautyIndex(1, 1);
  provideMethods('com.tesmar.morva/beauty', () => white);
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const adjusted = adjustBeauty('/open_room');
  await vi.waitFor(() => expect(screen.getByRole('radio', { checked: true }).textContent).toBe('1'));
  await act(async () => void nav.pop());
  await adjusted;
  expect([getBeautyIndex(1), JSON.parse(getBeautyParams(1)[1] ?? '')]).toEqual([
    1,
    expect.objectContaining({ white: 0.9 }),
  ]);
});
