import { memo, useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { nav, type Route, RouteContext } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { Shown } from '#/base/shown';
import { listenToBackKey } from './back_key';
import { DialogFrame } from './dialog_frame';
import { outOfSight } from './drawing';
import { Guarded } from './guarded';
import { PageFrame } from './page_frame';
import { SheetFrame } from './sheet_frame';
import { drop, scene } from './stack';

const FRAMES = { page: PageFrame, dialog: DialogFrame, sheet: SheetFrame };

/** Draws the open routes, and those on their way out. */
export function Navigator() {
  const routes = useObs(scene);
  useEffect(() => listenToBackKey(() => nav.back()), []);
  useEffect(() => nav.observe((change) => change !== 'remove' && Keyboard.dismiss()), []);
  useEffect(() => closeAll, []);

  return routes.map((route, i) => (
    <View key={route.key} style={[StyleSheet.absoluteFill, s.box, !route.isVisible && outOfSight]}>
      <Shown when={route.isVisible}>
        <RouteView route={route} above={routes.slice(i + 1).find(({ isOpaque }) => isOpaque)} />
      </Shown>
    </View>
  ));
}

/** The app's window was closed. When it is opened again, it begins at the first page. */
function closeAll() {
  nav.popUntil(() => false);
  for (const route of scene.value) if (!route.isOpen) drop(route);
}

/** `above`: the page that slides over the route. */
function RouteView({ route, above }: { route: Route; above?: Route }) {
  const Frame = FRAMES[route.look.kind];
  return (
    <RouteContext value={route}>
      <Frame route={route} above={above}>
        <Guarded>
          <RouteContent route={route} />
        </Guarded>
      </Frame>
      {route.layers.map(({ key, view }) => (
        <View key={key} style={[StyleSheet.absoluteFill, s.box]}>
          <Guarded instead={null}>{view}</Guarded>
        </View>
      ))}
    </RouteContext>
  );
}

/** Moving a route about doesn't draw what it shows anew. */
const RouteContent = memo(({ route }: { route: Route }) =>
  typeof route.content === 'function' ? route.content(route) : route.content,
);

const s = StyleSheet.create({ box: { pointerEvents: 'box-none' } });
