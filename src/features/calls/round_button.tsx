import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { ActWords } from '#/components/act_words';
import type { Act } from '#/control/act';

interface RoundButtonProps {
  kind: keyof typeof kinds;
  /** In design units. */
  size: number;
  onPress: () => void;
  act?: Act<[], unknown>;
}

const kinds = {
  answer: { name: '接听', color: colors.good, icon: 'video-camera-fill', turn: '0deg' },
  hangUp: { name: '挂断', color: colors.danger, icon: 'phone-fill', turn: '135deg' },
} satisfies Record<string, { name: string; color: string; icon: IconName; turn: string }>;

/** The button that answers a call or hangs up. */
export function RoundButton({ kind, size, onPress, act }: RoundButtonProps) {
  useRedraw(act);
  const { name, color, icon, turn } = kinds[kind];
  const plate = { width: w(size), height: w(size), borderRadius: w(size), backgroundColor: color };
  const reach = Math.max(0, (44 - size) / 2);
  return (
    <Tap
      sinks
      guard="own"
      role="button"
      aria-label={name}
      hitSlop={w(reach)}
      onPress={onPress}
      style={[s.plate, plate]}
    >
      <ActWords act={act} color={colors.white}>
        <View style={{ transform: [{ rotate: turn }] }}>
          <Icon name={icon} size={size * 0.48} color={colors.white} />
        </View>
      </ActWords>
    </Tap>
  );
}

const s = StyleSheet.create({ plate: { alignItems: 'center', justifyContent: 'center' } });
