import { memo, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { glide } from '#/base/motion';
import type { ScrawlModel } from '#/model/scrawl';
import { measurePicture, Picture } from '#/platform/picture';

/** In points: the sender's message names the pictures, and none may cover the room. */
const LARGEST = 80;

/** The size of each gift in drawings, by the address of its picture. */
const sizes = new Map<string, { width: number; height: number }>();

/** Loads the picture of a gift for drawings. False if that fails. */
export async function fetchDrawn(icon: string): Promise<boolean> {
  if (!icon || sizes.has(icon)) return true;
  const pixels = await measurePicture(icon);
  if (!pixels) return false;
  const share = Math.min(1 / 3, LARGEST / Math.max(pixels.width, pixels.height));
  sizes.set(icon, { width: pixels.width * share, height: pixels.height * share });
  return true;
}

interface ScrawlPointsProps {
  points: readonly ScrawlModel[];
  /** How much larger this screen is than the one on which they were drawn. */
  across?: number;
  down?: number;
}

/** The gifts of a drawing, the later over the earlier. Those whose pictures haven't been fetched are left out. */
export const ScrawlPoints = ({ points, across = 1, down = 1 }: ScrawlPointsProps) =>
  points.map(({ dx, dy, giftIcon: icon }, i) => {
    const { width = 0, height = 0 } = sizes.get(icon) ?? {};
    if (!width) return null;
    const [left, top] = [dx * across - width / 2, dy * down - height / 2];
    // biome-ignore lint/suspicious/noArrayIndexKey: what is drawn anew at its turn is another one
    return <Drawn key={`${i} ${dx} ${dy} ${icon}`} {...{ icon, left, top, width, height }} />;
  });

/** Memoised: of a long line only its end is new. */
const Drawn = memo(({ icon, ...place }: { icon: string } & Record<'left' | 'top' | 'width' | 'height', number>) => {
  const [scale] = useState(() => new Animated.Value(0.2));
  useEffect(() => glide(scale, { to: 1, ms: 260, easing: Easing.out(Easing.back(2.4)) }), [scale]);
  return (
    <Animated.View style={[s.drawn, place, { transform: [{ scale }] }]}>
      <Picture source={{ uri: icon }} fit="contain" onLoad={ignore} onError={ignore} />
    </Animated.View>
  );
});

const ignore = () => {};
const s = StyleSheet.create({ drawn: { position: 'absolute' } });
