import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  addLayer,
  nav,
  OpenRoute,
  openApp,
  type Route,
  scene,
  showDialog,
  showSheet,
  useBack,
  useCovered,
} from '#/base/navigation';
import { Finger } from '#/base/tap_guard';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
import { entranceOf } from './entrance';
import { Navigator } from './navigator';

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
      expect(scene.value.map((item) => item instanceof OpenRoute && item.phase)).toEqual(nav.stack.map(() => 'here'));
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
  expect(heard).toEqual(['covered']);
  nav.popUntil((route) => !route.isPage);
  await Promise.resolve();
  expect(heard.splice(0)).toEqual(['covered', 'uncovered']);
  void nav.push('/about');
  nav.popUntil(() => false);
  await Promise.resolve();
  expect(heard).toEqual(['covered']);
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

test('the second of two quick taps leaves open what the first has opened', () => {
  void showSheet(<p>sheet</p>);
  wait();
  const sheet = nav.current as OpenRoute;
  for (const phase of ['coming', 'here'] as const) {
    expect(sheet.isOpen).toBe(true);
    sheet.phase = phase; // here, nothing takes time to come
    fireEvent.click(screen.getByLabelText('关闭'));
  }
  expect(sheet.isOpen).toBe(false);
});

test('a page that another one covers hears of no finger any more, however late the phone tells of it', () => {
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const open = vi.fn(() => void nav.push('/about'));
  void nav.pushView(<View aria-label="搜索" onStartShouldSetResponder={() => true} onResponderRelease={open} />);
  wait();
  const target = screen.getByLabelText('搜索');
  const finger = [{ identifier: 0, target, pageX: 9, pageY: 9, clientX: 9, clientY: 9 }];
  for (let taps = 0; taps < 2; taps++) {
    fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
    fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
  }
  expect(open).toHaveBeenCalledOnce();
});

const tap = (label: string, pageX: number) => tapAt(label, { pageX, pageY: 30 });

test('a second tap on what opens a sheet hits nothing there before it has slid in, however slowly', () => {
  const pay = vi.fn();
  void nav.pushView(<Tap aria-label="打赏" onPress={() => void showSheet(<Tap aria-label="送花" onPress={pay} />)} />);
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  tap('打赏', 40);
  let phase = 'coming'; // here, nothing takes time to come by itself
  Object.defineProperty(nav.current, 'phase', { get: () => phase, set: () => {} });
  for (const [ms, times] of [
    [50, 0],
    [1500, 0],
    [300, 0],
    [500, 1],
  ] as const) {
    wait(ms);
    tap('送花', 40);
    expect(pay).toHaveBeenCalledTimes(times);
    if (ms === 1500) phase = 'here';
    scene.value = [...scene.value];
  }
});

test.each([
  ['has paid, and its dialog closes', 200, () => nav.pop()],
  ['has opened a page', 270, () => void nav.push('/about')],
])('a finger that was on its way to a button as that %s does nothing more', (_what, x, act) => {
  const press = vi.fn(act);
  void showDialog(<Tap aria-label="送给她" onPress={press} />);
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  for (let times = 0; times < 2; times++) tap('送给她', x);
  expect(press).toHaveBeenCalledOnce();
});

test('a dialog takes no tap before it can have been seen, also where it comes at once', () => {
  Finger.touch({ pageX: 9, pageY: 9 });
  void showDialog(<p>申请去专属</p>);
  for (const [ms, covers] of [
    [50, true],
    [300, true],
    [200, false],
  ] as const) {
    wait(ms);
    expect(!!screen.getByText('申请去专属').nextElementSibling).toBe(covers);
  }
});

test('a second tap on what closes a page slowly hits nothing that had lain below it', () => {
  const meet = vi.fn();
  void nav.pushView(<Tap aria-label="快速相亲" onPress={meet} />);
  wait();
  void nav.pushView(<Tap aria-label="离开" onPress={() => setTimeout(() => nav.pop(), 400)} />);
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  tap('离开', 340);
  for (const [ms, times] of [
    [810, 0],
    [590, 1],
  ] as const) {
    wait(ms);
    tap('快速相亲', 340);
    expect(meet).toHaveBeenCalledTimes(times);
  }
});

test('a second tap on what closes a sheet hits nothing below before that has slid away, however slowly', () => {
  const save = vi.fn();
  void nav.pushView(<Tap aria-label="去相遇" onPress={save} />);
  wait();
  void showSheet(<Tap aria-label="确认" onPress={() => nav.pop()} />);
  const sheet = nav.current as OpenRoute;
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  tap('确认', 200);
  wait(50);
  const rest = scene.value.filter((item) => item !== sheet);
  for (const [items, times] of [
    [[...rest, sheet], 0], // here, nothing takes time to leave by itself
    [rest, 1],
  ] as const) {
    scene.value = items;
    for (let parts = 0; parts < 2; parts++) wait(450);
    tap('去相遇', 200);
    expect(save).toHaveBeenCalledTimes(times);
  }
});

test('whoever has closed a sheet on a quick phone can go on, though it has only just slid away', () => {
  const open = vi.fn();
  void nav.pushView(<Tap aria-label="交友" onPress={open} />);
  void showSheet(null);
  const sheet = nav.current as OpenRoute;
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  Finger.touch({ pageX: 9, pageY: 9 });
  nav.pop();
  const rest = scene.value.filter((item) => item !== sheet);
  for (let ms = 0; ms < 360; ms += 20) {
    scene.value = ms < 320 ? [...rest, sheet] : rest; // here, nothing takes time to leave by itself
    wait(20);
  }
  tap('交友', 200);
  expect(open).toHaveBeenCalledOnce();
});

test('a sheet whose way was cut short arrives all the same, and can be closed', () => {
  void showSheet(<p>sheet</p>);
  const route = nav.current as OpenRoute;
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

test.each([
  ['has asked for, and knows by heart, takes his second tap', true],
  ['finds over what he is tapping takes none as he goes on', false],
])('a question that somebody %s', (_, isWanted) => {
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  void showDialog(<button type="button">挂断</button>, { isWanted });
  wait(20);
  wait(300);
  const target = document.querySelector('button ~ [aria-hidden="true"]') as Element;
  const finger = [{ identifier: 0, target, pageX: 9, pageY: 9, clientX: 9, clientY: 9 }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
  wait(350);
  expect(target.isConnected).toBe(!isWanted);
});

test.each([
  ['late takes no tap, wherever, before it can have been seen', 500, nav.pop, 0],
  ['at once takes each', 50, nav.pop, 1],
  ['soon takes one by heart', 130, nav.pop, 1],
  ['by a key takes each', 500, () => fireEvent.keyDown(window, { key: 'Escape' }), 1],
  ['late by a key takes none', 500, closeSlowly, 0],
])('what lay below a dialog that closes %s', (_, closes, close, times) => {
  const ask = vi.fn();
  void nav.pushView(<Tap aria-label="申请上麦" onPress={ask} />);
  void showDialog(null);
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  Finger.touch({ pageX: 9, pageY: 9 });
  wait(closes);
  close();
  for (let parts = 0; parts < 2; parts++) wait(20); // until that is in sight
  for (const [ms, all] of [
    [260, times],
    [300, times + 1],
  ] as const) {
    wait(ms);
    tap('申请上麦', 200);
    expect(ask).toHaveBeenCalledTimes(all);
  }
});

test('whoever swipes a page back can go on at once', () => {
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const open = vi.fn();
  void nav.pushView(<Tap aria-label="会话" onPress={open} />);
  void nav.pushView(<p>关注我的人</p>);
  for (let times = 0; times < 2; times++) wait(5000); // it has come, and been seen
  const target = screen.getByText('关注我的人');
  for (const [type, pageX] of [
    ['touchStart', 5],
    ['touchMove', 40],
    ['touchMove', 300],
    ['touchEnd', 300],
  ] as const) {
    const finger = [{ identifier: 1, target, pageX, pageY: 400 }];
    fireEvent[type](target, { touches: type === 'touchEnd' ? [] : finger, changedTouches: finger });
    wait(20);
  }
  for (let parts = 0; parts < 2; parts++) wait(200);
  tap('会话', 200);
  expect(open).toHaveBeenCalledOnce();
});

function closeSlowly() {
  (nav.current as OpenRoute).backKeys.add({ order: 0, handle: () => !!setTimeout(nav.pop, 400) });
  fireEvent.keyDown(window, { key: 'Escape' });
  wait(400);
}
