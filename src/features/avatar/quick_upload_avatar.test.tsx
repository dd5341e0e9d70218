import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { tapAt } from '#/base/views/test_taps';
import { askPhotoWay } from './quick_upload_avatar';

test('whoever taps a photo of his, sees nothing yet and taps what stood below doesn’t delete it', async () => {
  vi.useFakeTimers();
  openApp({ '/edit': { view: () => null } }, '/edit');
  render(<Navigator />);
  const choose = vi.fn();
  await act(async () => void askPhotoWay({ onDelete: vi.fn() }).then(choose));
  for (const times of [0, 1]) {
    await act(() => vi.advanceTimersByTimeAsync(400));
    tapAt('删除', { pageX: 230, pageY: 632 });
    await act(() => vi.advanceTimersByTimeAsync(0));
    expect(choose).toHaveBeenCalledTimes(times);
  }
  vi.useRealTimers();
});
