import { memo, useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { closeAll, nav, type OpenLayer, OpenRoute, RouteContext, scene } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { Shown } from '#/base/shown';
import { listenToBackKey } from './back_key';
import { DialogFrame } from './dialog_frame';
import { outOfSight } from './drawing';
import { Guarded } from './guarded';
import { PageFrame } from './page_frame';
import { SheetFrame } from './sheet_frame';

const FRAMES = { page: PageFrame, dialog: DialogFrame, sheet: SheetFrame };

/** Draws what the navigator holds. */
export function Navigator() {
  const items = useObs(scene);
  useEffect(() => listenToBackKey(() => nav.back()), []);
  useEffect(() => closeAll, []);
  useEffect(() => nav.observe({ didPush: hideKeyboard, didPop: hideKeyboard, didReplace: hideKeyboard }), []);

  return items.map((item, i) => (
    <View
      key={item.key}
      style={[StyleSheet.absoluteFill, styles.box, !item.visible && outOfSight]}
      // A busy phone tells late of a tap: the one before it may have opened another page by then.
      onStartShouldSetResponderCapture={() => item instanceof OpenRoute && !item.isCurrent}
    >
      <Shown when={item.visible}>
        {item instanceof OpenRoute ? (
          <RouteView route={item} above={pageAbove(items, i)} />
        ) : (
          <LayerView layer={item} />
        )}
      </Shown>
    </View>
  ));
}

const hideKeyboard = () => Keyboard.dismiss();

/** The page that slides over the one at `at`. */
function pageAbove(items: readonly (OpenRoute | OpenLayer)[], at: number) {
  return items.find((item, i): item is OpenRoute => i > at && item instanceof OpenRoute && item.isOpaque);
}

function RouteView({ route, above }: { route: OpenRoute; above?: OpenRoute }) {
  const { look } = route;
  const Frame = FRAMES[look.kind];
  return (
    <RouteContext value={route}>
      <Frame route={route} above={above}>
        <Guarded>
          <RouteContent route={route} />
        </Guarded>
      </Frame>
    </RouteContext>
  );
}

/** Moving a route about doesn't draw what it shows anew. */
const RouteContent = memo(({ route }: { route: OpenRoute }) =>
  typeof route.content === 'function' ? route.content(route) : route.content,
);

const LayerView = memo(({ layer }: { layer: OpenLayer }) => (
  <RouteContext value={layer.route}>
    <Guarded instead={null}>{layer.view}</Guarded>
  </RouteContext>
));

const styles = StyleSheet.create({ box: { pointerEvents: 'box-none' } });
