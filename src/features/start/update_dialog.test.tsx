import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { AutoUpdate } from './auto_update';
import { showUpdateDialog } from './update_dialog';

test('a download in the background leaves the button there; after a tap on it the progress is shown', async () => {
  let end = () => {};
  const done = new Promise<void>((resolve) => {
    end = resolve;
  });
  vi.spyOn(AutoUpdate, 'executeUpdate').mockReturnValue(done);
  const hear = (percent: number) => act(async () => emiter.emit('update_progress_changed', percent));
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  await act(async () => void showUpdateDialog());
  await hear(40);
  await act(async () => void fireEvent.click(screen.getByText('立即更新')));
  for (const percent of [60, 50]) await hear(percent);
  expect(screen.getByText(/正在更新/).textContent).toBe('正在更新：60%');
  await act(async () => end());
  await hear(100);
  screen.getByText('立即更新');
});
