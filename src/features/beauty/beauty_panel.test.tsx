import { act, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { provideMethods } from '#/platform/channel';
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
])('a phone with a filter has its sliders, and says where it has none: %s', async (_, filter, count) => {
  provideMethods('com.tesmar.morva/beauty', () => filter);
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  await act(async () => void showBeautyPanel());
  expect(screen.queryAllByRole('slider')).toHaveLength(count);
  expect(screen.queryAllByText('当前设备暂不支持美颜')).toHaveLength(count ? 0 : 1);
});
