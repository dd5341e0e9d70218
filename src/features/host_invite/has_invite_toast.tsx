import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Txt } from '#/base/views/txt';

export interface HasInviteToastState {
  /** Shows for a moment how many users were invited. */
  setAnimateStatus(count: number): void;
}

/** Slides in from above. */
export function HasInviteToast({ ref }: { ref: Ref<HasInviteToastState> }) {
  const [count, setCount] = useState(0);
  const shown = useRef(new Animated.Value(0)).current;
  useImperativeHandle(ref, () => ({
    setAnimateStatus(invited) {
      setCount(invited);
      const move = (toValue: number, delay: number) =>
        Animated.timing(shown, { toValue, delay, duration: 500, useNativeDriver: nativeDriver });
      Animated.sequence([move(1, 0), move(0, 3000)]).start();
    },
  }));
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [w(-44), 0] });
  return (
    <Animated.View aria-live="polite" style={[s.toast, { opacity: shown, transform: [{ translateY }] }]}>
      <Txt size={16} weight={500} color={colors.link}>
        已成功邀请{count}人
      </Txt>
    </Animated.View>
  );
}

const s = sheet({
  toast: {
    position: 'absolute',
    top: 10,
    alignSelf: 'center',
    width: 180,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
    backgroundColor: colors.ground,
    boxShadow: shadows.float,
  },
});
