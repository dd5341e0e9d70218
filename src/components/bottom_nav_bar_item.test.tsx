import { render, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { svga } from '../../art/svga';
import { BottomNavBarItem } from './bottom_nav_bar_item';

const made = svga({ width: 10, height: 10, fps: 20, seconds: 0.2, actors: [] });
const at = (name: string) => `http://pictures.invalid/${name}`;
const config = DorvZTConfigManager.instance;

afterEach(() => config.reset());

/** Of the icon that is seen: its address while nothing moves in its place. */
function choose(movie: string) {
  config.bottomTabSource = {
    normal_icon: [{ two: at('still.png') }],
    select_icon: [{ two: at('chosen.png') }],
    svga_icon: [{ two: movie }],
  };
  const { container } = render(<BottomNavBarItem title="相亲" tabId="two" isSelected isTapped />);
  return () => {
    const icon = [...container.querySelectorAll('img')].find(({ src }) => src === at('chosen.png'));
    for (let box = icon?.parentElement; box && box !== container; box = box.parentElement)
      if (getComputedStyle(box).opacity === '0') return 'moving';
    return icon?.src;
  };
}

test('an icon moves once when its tab is chosen, and stands there again', async () => {
  const fetched = vi.fn(async () => new Response((await made) as BodyInit));
  vi.stubGlobal('fetch', fetched);
  const icon = choose(at('live.svga'));
  expect(icon()).toBe(at('chosen.png'));
  await waitFor(() => expect(icon()).toBe('moving'));
  await waitFor(() => expect(icon()).toBe(at('chosen.png')));
  expect(fetched).toHaveBeenCalledExactlyOnceWith(at('live.svga'));
});

test.each(['', at('broken.svga')])('a tab shows its icon also without an animation: "%s"', async (movie) => {
  vi.stubGlobal('fetch', async () => new Response('<html>'));
  const warn = vi.spyOn(Logger, 'warning');
  const icon = choose(movie);
  if (movie) await waitFor(() => expect(warn).toHaveBeenCalled());
  expect(icon()).toBe(at('chosen.png'));
});
