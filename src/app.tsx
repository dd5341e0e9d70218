import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { watchApp } from '#/features/start/shell';
import { Tracer } from '#/features/start/tracer';
import { provideLater } from '#/platform/channel';
import { routes } from '#/routes';
import { previousRouteObserver } from '#/utils/from_page_manager';
import { ToastOverlay } from '#/utils/toast/toast_overlay';

/** What to try out, in development builds: `?lab=NAME` in the address. */
const lab = '/lab' in routes ? new URLSearchParams(globalThis.location?.search).get('lab') : null;

provideLater(() => import('#/platform/channels/channels'));
Tracer.enableStartup();
watchApp();
nav.observe(previousRouteObserver);
openApp(routes, lab === null ? '/' : '/lab');
Tracer.methodOut();

if (lab) void nav.pushView(routes['/lab']?.view({ name: lab }), { transition: 'none' });

/** All that the app shows, from its first page on. */
export const App = () => (
  <>
    <Navigator />
    <ToastOverlay />
  </>
);
