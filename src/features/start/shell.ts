import { AppState, type AppStateStatus } from 'react-native';
import { wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { masked } from '#/base/mask';
import { Dadavav } from '#/model/dadavav';
import { watchCrashes } from '#/platform/vendor/crashes';
import { attempt } from '#/utils/attempt';

const LIFECYCLE = { active: 'resumed', inactive: 'inactive', background: 'paused' } as const;

/** Follows what befalls the app as a whole: errors that nobody caught, and its way to the background and back. */
export function watchApp() {
  watchCrashes(logCrash);
  emiter.on('view_failed', logCrash);
  emiter.on('current_user_info.update', tellCrashes);
  AppState.addEventListener('change', changeLifecycle);
}

function logCrash(error: unknown) {
  const stack = (error instanceof Error && error.stack) || '';
  Logger.info('══╡ EXCEPTION CAUGHT BY SHELL FRAMEWORK ╞══════════════════════');
  Logger.info(String(error));
  Logger.info(stack);
  report(`${error}\n${stack}`);
}

const [MOST_REPORTS, LONGEST_REPORT] = [10, 4000];
const known = new Set<string>();
const untold: string[] = [];

/** Each fault once, so that none goes on telling of itself. */
function report(crash: string) {
  if (known.has(crash) || known.size === MOST_REPORTS) return;
  known.add(crash);
  untold.push(crash);
  tellCrashes();
}

/** The server listens only to those who are logged in. */
function tellCrashes() {
  if (!Dadavav.instance.currentLogonUser?.session) return;
  for (const crash of untold.splice(0))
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
