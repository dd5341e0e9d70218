import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { night } from '#/components/panel_look';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { Corners, Expiry, GiftPicture, HeldCount } from './gift_parts';
import type { GiftWrapState } from './gift_wrap_state';
import { ComboButton } from './sending_combo';

/** A gift. A tap on its picture gives it at once. */
export function GiftCell({ gift, panel }: { gift: GiftModel; panel: GiftWrapState }) {
  const isChosen = gift === panel.gift;
  const isReduced = gift.discountFlag === 1 && !!gift.originalPrice;
  return (
    <View style={s.cell}>
      {isChosen && <Gradient direction="down" colors={GLOW} style={s.chosen} />}
      <Tap
        guard
        role="button"
        aria-label={`${gift.name} ${gift.price}钻`}
        onPress={() => panel.tapGift(gift)}
        style={s.picture}
      >
        <Pulse when={isChosen}>
          <GiftPicture gift={gift} />
        </Pulse>
        {gift.discountFlag === 1 && !!gift.cornerBottomCenter && (
          <Img src={gift.cornerBottomCenter} width={42} height={14} fit="contain" style={[s.clear, s.reduced]} />
        )}
      </Tap>
      <Txt size={12} lines={1} color={night.ink} style={s.name}>
        {gift.name}
      </Txt>
      <Txt size={10} weight={600} color={isReduced ? colors.accentSoft : night.soft}>
        {gift.price} 钻
      </Txt>
      {isReduced && (
        <Txt size={10} weight={600} color={night.faint} style={s.former}>
          {gift.originalPrice}钻
        </Txt>
      )}
      {panel.tab === Tab.bag && <Expiry gift={gift} />}
      <Corners gift={gift} />
      {panel.tab === Tab.bag && <HeldCount gift={gift} />}
      {isChosen && (
        <View style={s.combo}>
          <ComboButton panel={panel} gift={gift} />
        </View>
      )}
    </View>
  );
}

const GLOW = [`${colors.accentSoft}40`, `${colors.accentSoft}10`];

/** Grows a little and shrinks again, while it is in sight. */
function Pulse({ when, children }: { when: boolean; children: ReactNode }) {
  const [scale] = useState(() => new Animated.Value(1));
  const moves = useShown() && when;
  useEffect(() => {
    if (!moves) return;
    const to = (toValue: number) =>
      Animated.timing(scale, {
        toValue,
        duration: 1000,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: nativeDriver,
        isInteraction: false,
      });
    const loop = Animated.loop(Animated.sequence([to(1.2), to(1)]));
    loop.start();
    return () => {
      loop.stop();
      scale.setValue(1);
    };
  }, [moves, scale]);
  return <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>;
}

const s = sheet({
  cell: { width: 93.75, height: 120, alignItems: 'center' },
  chosen: {
    position: 'absolute',
    left: 4,
    right: 4,
    top: 2,
    bottom: 1,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: colors.accentSoft,
  },
  picture: { marginTop: 2, width: 74, height: 64, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  reduced: { position: 'absolute', bottom: 0, left: 16 },
  name: { marginTop: 1, marginBottom: 1, maxWidth: 84 },
  former: { textDecorationLine: 'line-through' },
  combo: { position: 'absolute', top: 4, left: 16.875, width: 60, height: 60, pointerEvents: 'box-none' },
});
