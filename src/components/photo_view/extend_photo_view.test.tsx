/*
 * Renders the viewer and a list thumbnail under fake timers, and checks swipes, taps, the room
 * given to long pictures and what failed pictures do. The viewer's tests open an empty page, mount
 * Navigator and only then call showPhotoView, and they let a second pass before they touch
 * anything. Load and error events are fired by hand.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { screen as phone } from '#/base/screen';
import { showPhotoView } from './extend_photo_view';
import { buildHeroImageWidget } from './hero_image';

test('a finger on the words about photos turns them, and a tap there closes nothing', async () => {
  vi.useFakeTimers();
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  void showPhotoView({ photos: ['a', 'b', 'c'], index: 0, bottomView: <i>年糕</i> });
  await wait(1000);

  // The first x is where the finger lands, each further one a move 50 ms later; a single x makes a
  // tap. The second after the lift outlasts the 250 ms that a lone tap waits before it closes the
  // viewer.
  const draw = async (...way: readonly number[]) => {
    const target = screen.getByText('年糕');
    const at = (x = 0) => [{ identifier: 0, target, pageX: x, pageY: 700, clientX: x, clientY: 700 }];
    fireEvent.touchStart(target, { touches: at(way[0]), changedTouches: at(way[0]) });
    for (const x of way.slice(1)) {
      await wait(50);
      fireEvent.touchMove(target, { touches: at(x), changedTouches: at(x) });
    }
    fireEvent.touchEnd(target, { touches: [], changedTouches: at(way.at(-1)) });
    await wait(1000);
  };
  await draw(300);
  expect(screen.getByText('1/3')).toBeTruthy();
  // The first move, 20 points, is more than the 8 from which the photos claim a finger that began
  // on the bar.
  await draw(300, 280, 150, 20);
  expect(screen.getByText('2/3')).toBeTruthy();
});

test('phones keep enough of a long screenshot to read it once it is as wide as the screen', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  const { container } = render(<Navigator />);
  void showPhotoView({ photos: ['https://example.com/talk.png'], index: 0 });
  await act(() => vi.advanceTimersByTimeAsync(1000));
  const pictures = [...container.querySelectorAll('img[src*="talk.png"]')];
  for (const one of pictures) {
    // The size must be there before load is fired, since the shape of the photo comes from it: 540
    // / 2400 = 0.225.
    Object.defineProperties(one, {
      complete: { value: true },
      naturalWidth: { value: 540 },
      naturalHeight: { value: 2400 },
    });
    fireEvent.load(one);
  }
  await act(() => vi.advanceTimersByTimeAsync(100));
  // The last picture is the sharp one. Its parent is size.width times the largest scale wide, and
  // for a narrow picture that scale is the screen's width / size.width, so the product is the
  // screen's width.
  expect(Number.parseFloat(pictures.at(-1)?.parentElement?.style.width ?? '')).toBeCloseTo(phone.width);
});

test('a tap on a photo that didn’t load tries again', async () => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  const { container } = render(<Navigator />);
  void showPhotoView({ photos: ['https://example.com/sea.png'], index: 0 });
  await act(() => vi.advanceTimersByTimeAsync(1000));
  const sharpOne = () => container.querySelectorAll('img[src$="sea.png"]')[1]; // the first is small
  fireEvent.error(sharpOne() as Element);
  fireEvent.click(screen.getByText('图片加载失败，点击重试'));
  // The small picture stays all the time, so a second one is there only if the sharp one was
  // mounted again.
  expect([!!sharpOne(), screen.queryByText('图片加载失败，点击重试')]).toEqual([true, null]);
});

test('a missing thumbnail keeps its placeholder while it is loaded again', () => {
  vi.useFakeTimers();
  const { container } = render(buildHeroImageWidget(['https://example.com/gone.png'], 0));
  const photo = () => container.querySelector('img[src*="gone.png"]');
  fireEvent.error(photo() as Element);
  expect(photo()).toBe(null);
  act(() => vi.advanceTimersByTime(2000));
  // After the retry `tries` is 2, which keeps the placeholder below the new picture.
  expect([!!photo(), !!container.querySelector('img[src*="avatar_default"]')]).toEqual([true, true]);
});
