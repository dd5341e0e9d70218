import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import * as motion from '#/base/motion';
import { Obs } from '#/base/observable';
import { UserInfo } from '#/model/user';
import type { Bubble } from './bubble_of';
import { SlidingBubble } from './sliding_bubble';

const about = {
  card: 'actionable',
  words: '想和你牵手',
  isGift: false,
  feedImage: '',
  link: '',
  isApply: true,
} as const;
const asked: Bubble = { ...about, id: 'u', sender: new UserInfo({ id: 9, nick: '陈默' }) };

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
});

test('a bubble that is going goes, whatever comes just then', async () => {
  let move: NodeJS.Timeout;
  vi.spyOn(motion, 'glide').mockImplementation((_, { ms }, done) => {
    clearTimeout(move); // by the next one
    move = setTimeout(() => done?.(), ms);
  });
  const onScreen = new Obs<Bubble | undefined>(asked);
  const [onLeaving, onClosed] = [vi.fn(), vi.fn()];
  render(<SlidingBubble {...{ onScreen, onLeaving, onClosed }} />);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  emiter.emit('click-receive-msg-close-btn');
  expect(onLeaving).toHaveBeenCalled();
  await act(() => (onScreen.value = { ...asked, id: 'v' }));
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect(onClosed).toHaveBeenCalled();
});
