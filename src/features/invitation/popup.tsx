/*
 * These pieces build dialog cards that grow along with the entrance of their route. Popup turns
 * the progress of that entrance into a scale, and PortraitPopup puts a white card and an
 * overlapping portrait into it. RelationshipTag depends on neither and draws nothing without a
 * url.
 */
import type { ReactNode } from 'react';
import { Animated, View, type ViewStyle } from 'react-native';
import { useRoute } from '#/base/navigation';
import { entranceOf } from '#/base/navigator/entrance';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';

/** A card that springs up as its dialog fades in. */
export function Popup({ style, children }: { style?: ViewStyle; children: ReactNode }) {
  // The entrance counts from 0 to 1, so at 0.5 the card stands at 0.93 of its full size.
  const scale = entranceOf(useRoute()).interpolate({ inputRange: [0, 1], outputRange: [0.86, 1] });
  return <Animated.View style={[style, { transform: [{ scale }] }]}>{children}</Animated.View>;
}

/** A white card with a portrait across its upper edge. */
export function PortraitPopup({ portrait, children }: { portrait: string; children: ReactNode }) {
  return (
    <Popup style={s.popup}>
      <View style={s.card}>{children}</View>
      <View style={s.portrait}>
        <Img src={portrait} width={80} height={80} radius={40} placeholder="images/avatar_default.png" />
      </View>
    </Popup>
  );
}

/** A small picture that names the relationship to the user. */
export const RelationshipTag = ({ url, height = 16 }: { url?: string; height?: number }) =>
  url ? <Img src={url} height={height} fit="contain" /> : null;

/**
 * The portrait is 84 high with its borders and reaches from -13 to 71. The card begins at 27, so
 * 44 of it are covered, and its top padding of 60 leaves 16 free below the portrait.
 */
const s = sheet({
  popup: { width: 290, paddingTop: 27, marginBottom: 27 },
  card: {
    borderRadius: 20,
    paddingTop: 60,
    paddingHorizontal: 16,
    paddingBottom: 20,
    alignItems: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  portrait: {
    position: 'absolute',
    top: -13,
    alignSelf: 'center',
    borderRadius: 42,
    borderWidth: 2,
    borderColor: colors.white,
    boxShadow: shadows.card,
  },
});
