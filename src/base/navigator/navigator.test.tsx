import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type ReactNode, useEffect } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addLayer, nav, openApp, type Route, showDialog, showSheet, useBack, useCovered } from '#/base/navigation';
import { Tap } from '#/base/views/tap';
import { entranceOf } from './entrance';
import { Navigator } from './navigator';
import { scene } from './stack';

const wait = (ms = 1000) => act(() => vi.advanceTimersByTime(ms));

let alive = 0;
function Page() {
  useEffect(() => {
    alive++;
    return () => void alive--;
  }, []);
  return <p>{alive}</p>;
}

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => <Page /> }, '/about': { view: () => <Page /> } }, '/');
  render(<Navigator />);
});
// A frame that was asked for and never came would be waited for in the next test.
afterEach(() => {
  while (vi.getTimerCount()) wait();
});

test('after any hurry just what is open remains', () => {
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  const acts = [
    () => void nav.push('/about'),
    () => void nav.pushView(<Page />, { transparent: true, transition: 'fade' }),
    () => void showDialog(<Page />),
    () => void showSheet(<Page />),
    () => nav.pop(),
    () => nav.pop(),
    () => void nav.replace(nav.current, '/about'),
    () => void nav.pushAbove('/', '/about'),
    () => nav.popUntil('/about'),
    () => nav.remove(nav.stack[random(nav.stack.length)] as Route),
    () => nav.reset('/'),
  ];
  for (let i = 0; i < 300; i++) {
    acts[random(acts.length)]?.();
    if (random(3) === 0) wait(random(500));
    if (i % 20 === 0) {
      wait();
      expect(alive).toBe(nav.stack.length);
      expect(scene.value.map(({ phase }) => phase)).toEqual(nav.stack.map(() => 'here'));
    }
  }
});

test('whoever closes the app and opens it again finds its first page alone', () => {
  void nav.push('/about');
  void showSheet(<Page />);
  wait();
  cleanup();
  render(<Navigator />);
  expect(alive).toBe(1);
});

test('the back key asks the innermost view first, and only those of the route on top', () => {
  const asked: string[] = [];
  const View = ({ name, busy, children }: { name: string; busy?: boolean; children?: ReactNode }) => {
    useBack(() => {
      asked.push(name);
      return busy ?? false;
    });
    return children;
  };
  void nav.pushView(
    <View name="page" busy>
      <View name="panel" />
    </View>,
  );
  void showDialog(<View name="dialog" />);
  wait();
  expect([nav.back(), nav.back(), nav.stack.length]).toEqual([true, true, 2]);
  expect(asked).toEqual(['dialog', 'panel', 'page']);
});

test('a page hears of pages over it, not of dialogs, nor of its sight in passing', async () => {
  const heard: string[] = [];
  const Camera = () => {
    useCovered(
      () => heard.push('covered'),
      () => heard.push('uncovered'),
    );
    return null;
  };
  void nav.pushView(<Camera />);
  wait();
  void showDialog(null);
  expect(heard).toEqual([]);
  void nav.push('/about');
  void nav.push('/about');
  await Promise.resolve();
  expect(heard).toEqual(['covered']);
  nav.popUntil((route) => !route.isPage);
  await Promise.resolve();
  expect(heard.splice(0)).toEqual(['covered', 'uncovered']);
  void nav.push('/about');
  nav.popUntil(() => false);
  await Promise.resolve();
  expect(heard).toEqual([]);
});

test('a layer lies over what was open when it came, until it is taken away', () => {
  const order = () => [...document.querySelectorAll('p')].map((view) => view.textContent);
  const remove = addLayer(<p>layer</p>);
  void showSheet(<p>sheet</p>);
  wait();
  expect(order().slice(-2)).toEqual(['layer', 'sheet']);
  remove();
  wait();
  expect(order().slice(-1)).toEqual(['sheet']);
  expect(order()).not.toContain('layer');
});

test('a sheet on its way in takes no taps: a second quick one would hit what passes under the finger', () => {
  void showSheet(<p>sheet</p>);
  wait();
  const takesTaps = ['coming', 'here'].map((phase) => {
    nav.current.phase = phase as 'coming' | 'here';
    scene.value = [...scene.value];
    wait(20);
    return getComputedStyle(screen.getByText('sheet').parentElement as Element).pointerEvents !== 'none';
  });
  expect(takesTaps).toEqual([false, true]);
});

test('the second of two quick taps leaves open what the first has opened', () => {
  void showSheet(<p>sheet</p>);
  wait();
  const sheet = nav.current;
  for (const phase of ['coming', 'here'] as const) {
    expect(sheet.isOpen).toBe(true);
    sheet.phase = phase; // here, nothing takes time to come
    fireEvent.click(screen.getByLabelText('关闭'));
  }
  expect(sheet.isOpen).toBe(false);
});

test.each([
  ['has paid, and its dialog closes', () => nav.pop()],
  ['has opened a page', () => void nav.push('/about')],
])('a finger that was on its way to a button as that %s does nothing more', (_what, meanwhile) => {
  const press = vi.fn(meanwhile);
  void showDialog(<Tap aria-label="送给她" onPress={press} />);
  wait();
  for (let times = 0; times < 2; times++) fireEvent.click(screen.getByLabelText('送给她'));
  expect(press).toHaveBeenCalledOnce();
});

test('a sheet whose way was cut short arrives all the same, and can be closed', () => {
  void showSheet(<p>sheet</p>);
  const route = nav.current;
  wait(100);
  entranceOf(route).stopAnimation();
  wait(3000);
  expect(route.phase).toBe('here');
  act(() => void nav.back(true));
  wait(100);
  entranceOf(route).stopAnimation();
  wait(3000);
  expect(screen.queryByText('sheet')).toBeNull();
});
