import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { pictureScaling } from '#/base/picture_address';
import { Img } from '#/base/views/img';
import { settings } from '#/config/settings';
import { connectivity } from '#/platform/device/connectivity';

test.each([
  ['a banner comes whole', { width: 347, height: 74 }, '&w=512&m=1'],
  ['a tall picture comes sharp', { width: 54, height: 120 }, '&w=128&m=1'],
  ['a portrait comes as a square', { width: 40, height: 40 }, '&w=64&h=64&m=1'],
])('%s where the server reduces pictures', (_, size, asked) => {
  vi.spyOn(pictureScaling, 'isOn').mockReturnValue(true);
  const { container } = render(<Img src={`${settings.pictures.hosts[0]}a.png`} {...size} />);
  expect(container.querySelector('img')?.src).toMatch(new RegExp(`${asked}$`));
});

test('a failed picture is loaded again, less and less often, and at once when the network is back', () => {
  vi.useFakeTimers();
  let tell: Parameters<typeof connectivity.onChange>[0] = () => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    tell = listener;
    return () => {};
  });
  const { container } = render(<Img src="https://example.com/face.png" width={40} height={40} />);
  const picture = () => container.querySelector('img');
  const fail = () => fireEvent.error(picture() as HTMLImageElement);
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  fail();
  expect(picture()).toBe(null);
  wait(2000);
  fail();
  wait(2000);
  expect(picture()).toBe(null);
  wait(2000);
  fail();
  act(() => tell('none'));
  expect(picture()).toBe(null);
  act(() => tell('wifi'));
  expect(picture()).not.toBe(null);
});
