import { Animated, Pressable, StyleSheet } from 'react-native';
import { nav, type Route } from '#/base/navigation';

/** Lies between a dialog or sheet and the page: dims the page and takes its touches. */
export function Barrier({ route, entrance }: { route: Route; entrance: Animated.Value }) {
  if (route.look.kind === 'page') return null;
  const { dismissible = true, dim = 0.54 } = route.look;
  // biome-ignore lint/plugin: each says how dark it makes what lies below
  const black = { backgroundColor: `rgba(0, 0, 0, ${dim})` };
  // The second of two quick taps was meant for what the first has covered.
  const close = () => dismissible && route.phase !== 'coming' && route.isCurrent && nav.back(true);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, black, { opacity: entrance }]}>
      <Pressable
        accessible={dismissible}
        accessibilityLabel={dismissible ? '关闭' : undefined}
        tabIndex={-1}
        style={[StyleSheet.absoluteFill, s.still]}
        onPress={close}
      />
    </Animated.View>
  );
}

const s = StyleSheet.create({ still: { cursor: 'auto' } });
