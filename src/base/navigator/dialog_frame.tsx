import type { ReactNode } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import type { Route } from '#/base/navigation';
import { screen } from '#/base/screen';
import { Barrier } from './barrier';
import { useEntrance } from './entrance';

/** A dialog fades in over the dimmed page. */
export function DialogFrame({ route, children }: { route: Route; children: ReactNode }) {
  const { safeArea = true, fadeMs = 150 } = route.look.kind === 'dialog' ? route.look : {};
  const entrance = useEntrance(route, { ms: fadeMs, easing: Easing.out(Easing.ease) });
  return (
    <View style={StyleSheet.absoluteFill} role="dialog" aria-modal>
      <Barrier route={route} entrance={entrance} />
      <Animated.View style={[StyleSheet.absoluteFill, s.content, safeArea && s.safe, { opacity: entrance }]}>
        {children}
      </Animated.View>
    </View>
  );
}

const s = StyleSheet.create({
  content: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  safe: { paddingTop: screen.top, paddingBottom: screen.bottom },
});
