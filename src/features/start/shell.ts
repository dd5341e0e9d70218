import { AppState, type AppStateStatus } from 'react-native';
import { wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { masked } from '#/base/mask';
import { Dadavav } from '#/model/dadavav';
import { watchCrashes } from '#/platform/vendor/crashes';
import { attempt } from '#/utils/attempt';

const LIFECYCLE = { active: 'resumed', inactive: 'inactive', background: 'paused' } as const;

/** Follows the app as a whole: uncaught errors, and its way to the background and back. */
export function watchApp() {
  Logger.info('didChangeAppLifecycleState initState');
  watchCrashes(logCrash);
  emiter.on('view_failed', logCrash);
  AppState.addEventListener('change', changeLifecycle);
  Logger.info('morva main MyApp initState end');
}

function logCrash(error: unknown) {
  const stack = (error instanceof Error && error.stack) || '';
  Logger.info('══╡ EXCEPTION CAUGHT BY SHELL FRAMEWORK ╞══════════════════════');
  Logger.info(String(error));
  Logger.info(stack);
  report(`${error}\n${stack}`);
}

/** In characters. */
const LONGEST_REPORT = 4000;
const reported = new Set<string>();

/** Reports each error once: some come again with every frame. */
function report(crash: string) {
  if (reported.has(crash)) return;
  reported.add(crash);
  void attempt('report of a crash', async () => {
    const { ReportErrorManager } = await import('#/api/upload_action');
    await ReportErrorManager.reportError(masked(crash).slice(0, LONGEST_REPORT));
  });
}

let isElsewhere = false;

function changeLifecycle(status: AppStateStatus) {
  if (!(status in LIFECYCLE)) return;
  const state = LIFECYCLE[status as keyof typeof LIFECYCLE];
  Dadavav.instance.appLifecycleState = state;
  Logger.info(`didChangeAppLifecycleState AppLifecycleState.${state}`);
  if (state === 'resumed') {
    wakeUp();
    emiter.emit('app_lifecycle_resumed');
    if (isElsewhere) emiter.emit('back_from_elsewhere');
  }
  if (state === 'paused') emiter.emit('app_lifecycle_paused');
  if (state !== 'inactive') isElsewhere = state === 'paused';
}
