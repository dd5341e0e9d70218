/*
 * Draws round portraits, alone or as a pair that slides together. A veiled one is blurred and
 * covered with a tinted layer, and has no placeholder while it loads. The pair runs one animated
 * value from 0 to 1, from which both sides derive their offset, and the end of the slide brings in
 * the percentage badge.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';

interface PortraitProps {
  src: string;
  /**
   * The picture's diameter without the ring. The blur grows with it but is at least 3: 46 / 17 is
   * about 2.7 and becomes 3, while 82 gives about 4.8.
   */
  size: number;
  /** Blurred beyond recognition. */
  isVeiled?: boolean;
}

/** A round portrait in a white ring. */
export const Portrait = ({ src, size, isVeiled = false }: PortraitProps) => (
  <View style={[s.ring, { borderRadius: w(size / 2 + RING) }]}>
    <Img
      src={src}
      width={size}
      height={size}
      radius={size / 2}
      blur={isVeiled ? Math.max(3, size / 17) : undefined}
      placeholder={isVeiled ? undefined : 'images/avatar_default.png'}
    />
    {isVeiled && <View style={[s.veil, { borderRadius: w(size / 2) }]} />}
  </View>
);

/**
 * Adds 6 to the outer width, and the veil is inset by it to cover just the picture. It has to be
 * defined above the styles, which read it while the module loads.
 */
const RING = 3;

interface MatchPortraitsProps {
  left: Omit<PortraitProps, 'size'>;
  right: Omit<PortraitProps, 'size'>;
  size?: number;
  /** How well the two fit. 0 isn't shown. */
  percentage?: number;
  /** An animation of hearts plays behind the two. */
  isHappy?: boolean;
}

/** Two portraits slide together from both sides. */
export function MatchPortraitAnimation({ left, right, size = 82, percentage = 0, isHappy }: MatchPortraitsProps) {
  // Kept in a ref so that redraws, such as the one when the badge appears, go on with the same
  // value.
  const place = useRef(new Animated.Value(0)).current;
  const [haveMet, setMet] = useState(false);
  useEffect(() => glide(place, { to: 1, ms: 500 }, () => setMet(true)), [place]);
  /** `side`: -1 for the portrait from the left, 1 for the one from the right. */
  const from = (side: -1 | 1): ReactNode => {
    // For the left side at size 82 the offset runs from -73.8 to 4.92, before w. Both sides pass
    // their resting place by about 5 towards the middle, so the portraits end up overlapping by
    // nearly 10.
    const outputRange = [w(side * size * 0.9), w(-side * size * 0.06)];
    return (
      <Animated.View style={{ transform: [{ translateX: place.interpolate({ inputRange: [0, 1], outputRange }) }] }}>
        <Portrait size={size} {...(side < 0 ? left : right)} />
      </Animated.View>
    );
  };
  // Later children lie on top: the hearts come first to stay behind, and the right portrait covers
  // the left one's edge.
  return (
    <View style={s.pair}>
      {isHappy && <Svga src="images/match_succeed.svga" style={s.hearts} />}
      {from(-1)}
      {from(1)}
      {haveMet && percentage > 0 && (
        <View style={s.badge}>
          <Txt size={14} weight={600} color={colors.gold}>
            {percentage}%
          </Txt>
        </View>
      )}
    </View>
  );
}

/**
 * The hearts are centred by hand: left at 50% and then back by 250, half their width of 500.
 */
const s = sheet({
  ring: { padding: RING, backgroundColor: colors.card, boxShadow: shadows.card },
  veil: {
    position: 'absolute',
    left: RING,
    top: RING,
    right: RING,
    bottom: RING,
    backgroundColor: colors.glass,
  },
  pair: { alignSelf: 'stretch', flexDirection: 'row', justifyContent: 'center' },
  hearts: { position: 'absolute', left: '50%', top: -46, width: 500, height: 180, marginLeft: -250 },
  badge: {
    position: 'absolute',
    bottom: -8,
    height: 24,
    paddingHorizontal: 12,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
});
