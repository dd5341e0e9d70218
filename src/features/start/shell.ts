import { AppState, type AppStateStatus } from 'react-native';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { watchCrashes } from '#/platform/vendor/crashes';

const LIFECYCLE = { active: 'resumed', inactive: 'inactive', background: 'paused' } as const;

/** Follows what befalls the app as a whole: errors that nobody caught, and its way to the background and back. */
export function watchApp() {
  watchCrashes(logCrash);
  emiter.on('view_failed', logCrash);
  AppState.addEventListener('change', changeLifecycle);
}

function logCrash(error: unknown) {
  Logger.info('══╡ EXCEPTION CAUGHT BY SHELL FRAMEWORK ╞══════════════════════');
  Logger.info(String(error));
  Logger.info((error instanceof Error && error.stack) || '');
}

function changeLifecycle(status: AppStateStatus) {
  if (!(status in LIFECYCLE)) return;
  const state = LIFECYCLE[status as keyof typeof LIFECYCLE];
  Dadavav.instance.appLifecycleState = state;
  Logger.info(`didChangeAppLifecycleState AppLifecycleState.${state}`);
  if (state === 'resumed') emiter.emit('app_lifecycle_resumed');
  if (state === 'paused') emiter.emit('app_lifecycle_paused');
}
