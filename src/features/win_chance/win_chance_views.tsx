import { useLayoutEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { SLIDE } from './win_chance_feature';

/** The multiple of a doubled chance, in percent. */
const TWICE = 200;

/** Slides in from the left edge. */
function RoomWinChanceWidget({ room: { winChance } }: RoomViewProps) {
  useRedraw(winChance);
  const { shown, isIn } = winChance;
  const [translateX] = useState(() => new Animated.Value(0));
  useLayoutEffect(() => glide(translateX, { to: isIn ? w(200) : 0, ms: SLIDE }), [isIn, translateX]);
  if (!shown) return null;
  const ground = shown.extended?.multiple === TWICE ? 'two' : 'five';
  return (
    <Animated.View style={[s.banner, { transform: [{ translateX }] }]}>
      <Img src={`images/room_win_${ground}_bg.png`} width={192} height={68} style={s.clear} />
      <View style={s.title}>
        <Txt size={12} weight={600} color={colors.white} lines={2} style={s.words}>
          {shown.title}
        </Txt>
      </View>
    </Animated.View>
  );
}

export const winChanceViews = { winChance: RoomWinChanceWidget } satisfies FeatureViews;

const s = sheet({
  banner: { width: 192, height: 68, pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
  title: { position: 'absolute', left: 26, top: 11, width: 118, height: 30, justifyContent: 'center' },
  words: { lineHeight: 14 },
});
