/*
 * Shares the dark look of the pages that end a broadcast: a full-page backdrop, a round portrait
 * in a ring and a pale button. The backdrop paints in the order of its children, so the picture
 * lies lowest, the gradient darkens it and the page's own content comes on top. Without a portrait
 * the page's night colour shows through instead.
 */
import type { ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** The background of the pages that end a broadcast: the host's portrait, dark and blurred. */
export function Curtain({ portrait, children }: { portrait?: string; children: ReactNode }) {
  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <Img src={portrait} blur={40} style={s.picture} />
      <Gradient colors={DARKNESS} direction="down" style={StyleSheet.absoluteFill} />
      {children}
    </View>
  );
}

const DARKNESS = [colors.shade, colors.night];

/**
 * The radius is half the size, which makes the square picture a circle: a size of 80 gives 40.
 */
export const Portrait = ({ src, size }: { src?: string; size: number }) => (
  <View style={s.ring}>
    <Img src={src} width={size} height={size} radius={size / 2} placeholder="images/avatar_default.png" />
  </View>
);

interface WayBackProps {
  name?: string;
  /** Taps in quick succession count once. */
  guard?: boolean;
  onPress: () => void;
}

export const WayBack = ({ name = '返回', guard, onPress }: WayBackProps) => (
  <Tap sinks guard={guard} role="button" onPress={onPress} style={s.back}>
    <Txt size={16} weight={500} color={colors.white}>
      {name}
    </Txt>
  </Tap>
);

/**
 * The picture reaches 40 beyond the page on each side, so that its pale blurred edges fall
 * outside, and the page's hidden overflow cuts them off. Change one only together with the other.
 */
const s = {
  ...sheet({
    ring: {
      padding: 3,
      borderRadius: 999,
      backgroundColor: colors.glass,
      boxShadow: shadows.float,
    },
    back: {
      height: 48,
      borderRadius: 24,
      borderWidth: 1,
      borderColor: colors.dim,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.glass,
    },
  }),
  ...StyleSheet.create({
    page: { flex: 1, overflow: 'hidden', backgroundColor: colors.night },
    /** A blur pales towards the edges. */
    picture: { position: 'absolute', top: -40, right: -40, bottom: -40, left: -40, backgroundColor: 'transparent' },
  }),
};
