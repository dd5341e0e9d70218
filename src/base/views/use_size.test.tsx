import { act, renderHook } from '@testing-library/react';
import type { LayoutChangeEvent } from 'react-native';
import { expect, onTestFinished, test } from 'vitest';
import { screen } from '#/base/screen';
import { useSize } from './use_size';

test('what fills the screen follows when the phone is folded', () => {
  const { width, height } = screen;
  onTestFinished(() => void Object.assign(screen, { height }));
  const { result } = renderHook(useSize);
  const folded = { x: 0, y: 0, width, height: height + 145 };
  Object.assign(screen, { height: folded.height }); // AppFrame hears of it first
  act(() => result.current.onLayout({ nativeEvent: { layout: folded } } as LayoutChangeEvent));
  expect(result.current.height).toBe(folded.height);
});
