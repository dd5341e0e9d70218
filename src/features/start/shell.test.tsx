import { AppState, type AppStateStatus } from 'react-native';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { watchApp } from '#/features/start/shell';
import { Dadavav } from '#/model/dadavav';
import * as toasts from '#/utils/toast/toast_util';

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

test('a button that leads to no page says so', () => {
  emiter.off('page_missing');
  watchApp();
  openApp({ '/index': { view: () => null } }, '/index');
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  void nav.push('/personal/authentication');
  expect([nav.current.name, toast.mock.calls.length]).toEqual(['/index', 1]);
});
