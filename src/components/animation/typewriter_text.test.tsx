import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { QvTypewriterAnimatedText } from './typewriter_text';

test('types the text, lets the dots blink and begins anew', () => {
  vi.useFakeTimers();
  const { container } = render(<QvTypewriterAnimatedText speed={100} />);
  const look = () => container.querySelector('span')?.getAttribute('style');
  const hidden = look();
  const seen: string[] = [];
  for (let step = 0; step <= 13; step++) {
    seen.push((container.textContent ?? '').replace('...', look() === hidden ? '' : '…'));
    act(() => void vi.advanceTimersByTime(step === 0 ? 50 : 100));
  }
  const typed = ['', '正…', '正在…', '正在搜…', '正在搜索…', '正在搜索中…'];
  expect(seen.slice(0, 8)).toEqual([...typed, '正在搜索中', '正在搜索中…']);
  expect(seen[13]).toBe('正在搜索中…');
  expect(container.textContent).toBe('...');
});
