import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import { NotLoaded } from './not_loaded';

test('a missing part is loaded again when the network is back, but not once it is there', () => {
  const listeners = new Set<(connection: Connection) => void>();
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  });
  const tell = (connection: Connection) => {
    for (const listener of listeners) listener(connection);
  };
  const retry = vi.fn();
  const { unmount } = render(<NotLoaded what="礼物" retry={retry} />);
  tell('none');
  expect(retry).not.toHaveBeenCalled();
  tell('wifi');
  unmount();
  tell('mobile');
  expect(retry).toHaveBeenCalledTimes(1);
});
