import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

export const TITLES = {
  billRecord: '账单明细',
  consumptionRecord: '消费记录',
  cashWithdrawalProfit: '收益提现',
  cashWithdrawalActivity: '红包提现',
};
export type RecordKind = keyof typeof TITLES;

interface MenuProps {
  isOpen: boolean;
  kind: RecordKind;
  onChoose: (kind: RecordKind) => void;
  onClose: () => void;
}

const HEIGHT = 74;

/** A menu that drops down below the title: income or expenses. */
export function KindMenu({ isOpen, kind, onChoose, onClose }: MenuProps) {
  const [open] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(open, { toValue: isOpen ? 1 : 0, duration: 300, useNativeDriver: nativeDriver }).start();
  }, [isOpen, open]);
  const translateY = open.interpolate({ inputRange: [0, 1], outputRange: [-w(HEIGHT), 0] });
  return (
    <View aria-hidden={!isOpen} pointerEvents={isOpen ? 'auto' : 'none'} style={s.all}>
      <Animated.View style={[s.fill, { opacity: open }]}>
        <Tap role="button" aria-label="收起" onPress={onClose} style={[s.fill, s.dark]} />
      </Animated.View>
      <Animated.View style={[s.panel, { transform: [{ translateY }] }]}>
        {(['billRecord', 'consumptionRecord'] as const).map((one) => (
          <Tap
            key={one}
            role="menuitem"
            aria-selected={one === kind}
            onPress={() => onChoose(one)}
            style={[s.item, one === kind && s.chosen]}
          >
            <Txt size={16} weight={500} color={one === kind ? colors.accent : colors.ink}>
              {TITLES[one]}
            </Txt>
          </Tap>
        ))}
      </Animated.View>
    </View>
  );
}

const s = sheet({
  all: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  dark: { backgroundColor: colors.shade },
  panel: {
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 20,
    backgroundColor: colors.ground,
  },
  item: {
    width: 112,
    height: 44,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  chosen: { backgroundColor: colors.blush },
});
