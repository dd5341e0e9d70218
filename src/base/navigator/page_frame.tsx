import { type ReactNode, useMemo } from 'react';
import { Animated, StatusBar, StyleSheet, View } from 'react-native';
import type { Route } from '#/base/navigation';
import { screen } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { moving } from './drawing';
import { useEdgeSwipe } from './edge_swipe';
import { entranceOf, useEntrance } from './entrance';

interface Props {
  route: Route;
  above?: Route;
  children: ReactNode;
}

/** Milliseconds. */
const SLIDE = 420;

/** A full page: slides in from the right and pushes the one below a little aside. */
export function PageFrame({ route, above, children }: Props) {
  const { transition = 'slide', transparent } = route.look.kind === 'page' ? route.look : {};
  const entrance = useEntrance(route, { ms: transition === 'none' ? 0 : transition === 'fade' ? 200 : SLIDE });
  const swipe = useEdgeSwipe(route, transition === 'slide');
  const slides = above?.look.kind === 'page' && (above.look.transition ?? 'slide') === 'slide';

  const style = useMemo(() => {
    if (transition !== 'slide') return { opacity: entrance };
    const own = entrance.interpolate({ inputRange: [0, 1], outputRange: [screen.width, 0] });
    const aside =
      above && slides && entranceOf(above).interpolate({ inputRange: [0, 1], outputRange: [0, -screen.width * 0.3] });
    return { transform: aside ? [{ translateX: own }, { translateX: aside }] : [{ translateX: own }] };
  }, [transition, entrance, above, slides]);

  // The still view around the moving page takes the touches meant for what it is about to cover.
  return (
    <View style={[StyleSheet.absoluteFill, !route.isOpen && s.untouchable]} {...swipe}>
      <Animated.View style={[StyleSheet.absoluteFill, moving, !transparent && s.page, style]}>
        {/* A dark page lays light signs over it. Without it, those would stay on a light page that opens from there. */}
        {!transparent && <StatusBar barStyle="dark-content" />}
        {children}
      </Animated.View>
    </View>
  );
}

const s = StyleSheet.create({
  page: { backgroundColor: colors.white, boxShadow: shadows.float },
  untouchable: { pointerEvents: 'none' },
});
