import { registerRootComponent } from 'expo';
import { type ComponentType, useEffect, useState } from 'react';
import { AppFrame } from '#/base/app_frame';
import { firstPaint, useFirstPaint } from '#/base/first_paint';
import { Tracer } from '#/features/start/tracer';
import { LoadingPage } from '#/page/login/loading_page';

/** Shows the app's name at once, and loads the rest behind it. */
function Main() {
  const [App, setApp] = useState<ComponentType>();
  useEffect(() => void firstPaint.then(() => import('#/app')).then((file) => setApp(() => file.App)), []);
  return <AppFrame>{App ? <App /> : <FirstView />}</AppFrame>;
}

function FirstView() {
  useFirstPaint();
  return <LoadingPage />;
}

Tracer.beginShell();
registerRootComponent(Main);
