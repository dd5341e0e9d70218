import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { watchApp } from '#/features/start/shell';
import { Tracer } from '#/features/start/tracer';
import { provideLater } from '#/platform/channel';
import { routes } from '#/routes';
import { previousRouteObserver } from '#/utils/from_page_manager';
import { ToastOverlay } from '#/utils/toast/toast_overlay';

/** In development builds `?lab=NAME` in the address opens a page for trying things out. */
const lab = '/lab' in routes ? new URLSearchParams(globalThis.location?.search).get('lab') : null;

provideLater(() => import('#/platform/channels/channels'));
watchApp();
nav.observe(previousRouteObserver);
openApp(routes, lab === null ? '/' : '/lab');
Tracer.endShell();

if (lab) void nav.pushView(routes['/lab']?.view({ name: lab }), { transition: 'none' });

/** The pages of the app, and its toasts above them. */
export const App = () => (
  <>
    <Navigator />
    <ToastOverlay />
  </>
);
