import { fireEvent } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { listenToBackKey } from './back_key.web';

test('Escape goes back, unless it ends the typing of a Chinese word', () => {
  const back = vi.fn(() => true);
  const stop = listenToBackKey(back);
  fireEvent.keyDown(window, { key: 'Escape', isComposing: true });
  fireEvent.keyDown(window, { key: 'Escape', keyCode: 229 }); // Safari
  expect(back).not.toBeCalled();
  fireEvent.keyDown(window, { key: 'Escape', keyCode: 27 });
  expect(back).toBeCalledTimes(1);
  stop();
});
