import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { queueBanner } from '#/control/message/banner_queue';
import { GlobalFloatMsgSendGift } from '#/model/global_float_msg';
import { MarqueeToast } from './marquee_toast';

test('a tap on what a banner has just covered leads nobody out of his room', async () => {
  vi.useFakeTimers();
  const { container } = render(<MarqueeToast page="LIVE" />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  const isCovered = () => !!container.querySelector('[aria-hidden="true"]:empty');
  await pass(500);
  queueBanner(new GlobalFloatMsgSendGift({ sceneType: 0, sceneMap: { room_id: 'r2' } }));
  await pass(600);
  expect(isCovered()).toBe(true);
  await pass(100);
  expect(isCovered()).toBe(false);
});
