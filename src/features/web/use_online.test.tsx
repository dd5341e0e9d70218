import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { connectivity } from '#/platform/device/connectivity';
import { useOnline } from './use_online';

const Page = () => (useOnline() ? <textarea /> : '无可用网络');

test('a page that opens without a network waits for one, and keeps what is written in it when that is lost', async () => {
  const network = vi.spyOn(connectivity, 'current').mockResolvedValue('none');
  const { container } = render(<Page />);
  const tryAgain = () => act(async () => emiter.emit('refresh-webview-page')); // a tap on any page without a network
  await tryAgain();
  expect(container.textContent).toBe('无可用网络');
  network.mockResolvedValue('wifi');
  await tryAgain();
  const written = container.querySelector('textarea');
  network.mockResolvedValue('none');
  await tryAgain();
  expect([!!written, container.contains(written)]).toEqual([true, true]);
});
