import { registerRootComponent } from 'expo';
import { AppFrame } from '#/base/app_frame';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { settings } from '#/config/settings';
import { routes } from '#/routes';

function App() {
  return (
    <AppFrame>
      <Navigator />
    </AppFrame>
  );
}

openApp(routes, '/');
registerRootComponent(App);

const lab = settings.labPages ? new URLSearchParams(globalThis.location?.search).get('lab') : null;
if (lab !== null) void import('#/page/lab/lab_list').then(({ openLab }) => openLab(lab));
