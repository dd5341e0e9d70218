import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { BannerView } from './banner_view';
import { MarqueeToastController } from './marquee_toast_controller';

interface MarqueeToastProps {
  /** The page's name in the remote configuration, which may keep banners from it. */
  page: string;
  width?: number;
}

/** The place on a page where banners slide by. They announce what has happened anywhere in the app. */
export function MarqueeToast({ page, width = 375 }: MarqueeToastProps) {
  const [place] = useState(() => ({}));
  const [player] = useState(() => MarqueeToastController.instance);
  useRedraw(player);
  useEffect(() => player.addPlace(place), [player, place]);
  const banner = player.playingAt(place);
  if (!banner || player.disableMarqueeToastWithPage(page)) return null;
  return (
    <View style={[s.strip, { width: w(width) }]}>
      <MarqueeWidget key={player.turn} width={width}>
        <BannerView banner={banner} />
      </MarqueeWidget>
    </View>
  );
}

/** A host's hint about hot-push cards stands in the same place, and goes first. */
export function RoomBanner({ room: { roomInfo, hostTasks }, width }: RoomViewProps & { width?: number }) {
  useRedraw(hostTasks);
  return hostTasks.hotCard ? null : <MarqueeToast page={roomInfo.roomType ?? ''} width={width} />;
}

export const globalBannerViews = { globalBanner: RoomBanner } satisfies FeatureViews;

/** In milliseconds. */
const [MOVES, STAYS] = [500, 7000];

/** Comes in from the right, stays and goes out to the left. */
function MarqueeWidget({ width, children }: { width: number; children: ReactNode }) {
  const [place] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const move = (toValue: number, easing: typeof Easing.ease, delay = 0) =>
      Animated.timing(place, { toValue, easing, delay, duration: MOVES, useNativeDriver: nativeDriver });
    const way = Animated.sequence([move(0, Easing.in(Easing.ease)), move(-1, Easing.out(Easing.ease), STAYS)]);
    way.start();
    return () => way.stop();
  }, [place]);
  const translateX = place.interpolate({ inputRange: [-1, 1], outputRange: [-w(width), w(width)] });
  return <Animated.View style={[s.banner, { transform: [{ translateX }] }]}>{children}</Animated.View>;
}

const s = sheet({
  strip: { height: 40, overflow: 'hidden', pointerEvents: 'box-none' },
  banner: { height: 40, paddingHorizontal: 5, flexDirection: 'row', alignItems: 'center', pointerEvents: 'box-none' },
});
