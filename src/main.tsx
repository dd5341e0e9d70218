import { registerRootComponent } from 'expo';
import { AppFrame } from '#/base/app_frame';
import { firstPaint, useFirstPaint } from '#/base/first_paint';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { watchApp } from '#/control/shell';
import { Tracer } from '#/control/start/tracer';
import { provideLater } from '#/platform/channel';
import { routes } from '#/routes';
import { previousRouteObserver } from '#/utils/from_page_manager';
import { ToastOverlay } from '#/utils/toast/toast_overlay';

/** What to try out, in development builds: `?lab=NAME` in the address. */
const lab = '/lab' in routes ? new URLSearchParams(globalThis.location?.search).get('lab') : null;

function App() {
  useFirstPaint();
  return (
    <AppFrame>
      <Navigator />
      <ToastOverlay />
    </AppFrame>
  );
}

Tracer.methodIn('main:initState');
provideLater(() => firstPaint.then(() => import('#/platform/channels/channels')));
Tracer.enableStartup();
watchApp();
nav.observe(previousRouteObserver);
openApp(routes, lab === null ? '/' : '/lab');
registerRootComponent(App);
Tracer.methodOut();

if (lab) void nav.pushView(routes['/lab']?.view({ name: lab }), { transition: 'none' });
