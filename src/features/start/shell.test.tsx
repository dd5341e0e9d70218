import { AppState, type AppStateStatus } from 'react-native';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { watchApp } from '#/features/start/shell';
import { Dadavav } from '#/model/dadavav';

test('the way to the background and back is announced once each', () => {
  const listen = vi.spyOn(AppState, 'addEventListener').mockReturnValue({ remove() {} });
  const told: string[] = [];
  emiter.on('app_lifecycle_resumed', () => told.push('resumed'));
  emiter.on('app_lifecycle_paused', () => told.push('paused'));
  watchApp();

  const change = listen.mock.calls[0]?.[1] as (status: AppStateStatus) => void;
  const states = (['inactive', 'background', 'inactive', 'active'] as const).map((status) => {
    change(status);
    return Dadavav.instance.appLifecycleState;
  });
  expect(states).toEqual(['inactive', 'paused', 'inactive', 'resumed']);
  expect(told).toEqual(['paused', 'resumed']);
  emiter.off('app_lifecycle_resumed');
  emiter.off('app_lifecycle_paused');
});
