import { AppState, type AppStateStatus } from 'react-native';
import { expect, test, vi } from 'vitest';
import { ReportErrorManager } from '#/api/upload_action';
import { emiter } from '#/base/events';
import { watchApp } from '#/features/start/shell';
import { Dadavav } from '#/model/dadavav';

test('the way to the background and back is announced once each', () => {
  const listen = vi.spyOn(AppState, 'addEventListener').mockReturnValue({ remove() {} });
  const told: string[] = [];
  emiter.on('app_lifecycle_resumed', () => told.push('resumed'));
  emiter.on('app_lifecycle_paused', () => told.push('paused'));
  emiter.on('back_from_elsewhere', () => told.push('back'));
  watchApp();

  const change = listen.mock.calls[0]?.[1] as (status: AppStateStatus) => void;
  const states = (['inactive', 'background', 'inactive', 'active'] as const).map((status) => {
    change(status);
    return Dadavav.instance.appLifecycleState;
  });
  expect(states).toEqual(['inactive', 'paused', 'inactive', 'resumed']);
  for (const status of ['inactive', 'active'] as const) change(status); // an iPhone has asked its user something
  expect(told).toEqual(['paused', 'resumed', 'back', 'resumed']);
  emiter.off('back_from_elsewhere');
  emiter.off('app_lifecycle_resumed');
  emiter.off('app_lifecycle_paused');
});

test('the server hears of each fault once, and of no secret', async () => {
  const tell = vi.spyOn(ReportErrorManager, 'reportError').mockResolvedValue(true);
  watchApp();
  const crash = (text: string) => emiter.emit('view_failed', new Error(text));
  for (let times = 0; times < 3; times++) crash('no such room, session=abcdef123456');
  await vi.waitFor(() => expect(tell).toHaveBeenCalled());
  expect(tell).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Error: no such room, session=(?!abc)/));
});
