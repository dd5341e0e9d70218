import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { trackMatchClick } from '#/control/track/track_hall';
import { jumpToRandomIntroduceNormalLiveRoom } from '#/features/room/random_room';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';

/** Milliseconds from the moment the card stands until a room is asked for, and until the card leaves. */
const [ASKS_AFTER, STAYS] = [1000, 3200];

let isMatching = false;

/** Leads the user into a room that the server chooses. Does nothing while an earlier call is still under way. */
export function quickStart() {
  if (isMatching) return;
  isMatching = true;
  const key = Symbol('quick start');
  showToastWidget(<QuickStartWidget toastKey={key} />, {
    key,
    duration: 10_000,
    onDismiss() {
      isMatching = false;
    },
  });
  trackMatchClick();
}

/** Covers the hall, so that nothing there can be tapped, while a room is looked for. */
function QuickStartWidget({ toastKey }: { toastKey: symbol }) {
  const [scale] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const easing = Easing.in(Easing.ease);
    const leave = () => glide(scale, { to: 0, ms: 150, easing }, () => dismissKeyToast(toastKey));
    glide(scale, { to: 1, ms: 300, easing }, () => {
      const enter = () => jumpToRandomIntroduceNormalLiveRoom('quick_blind', 'logic_match', { isSeen: true });
      setTimeout(() => void enter(), ASKS_AFTER);
      setTimeout(leave, STAYS);
    });
  }, [scale, toastKey]);

  return (
    <View style={[StyleSheet.absoluteFill, s.whole]} onStartShouldSetResponder={() => true}>
      <Animated.View style={[s.card, { transform: [{ scale }] }]}>
        <Img src="images/quick_start.gif" width={162} height={98} />
        <Txt size={14} color={colors.white} style={s.words}>
          正在为您匹配…
        </Txt>
      </Animated.View>
    </View>
  );
}

const s = sheet({
  whole: { alignItems: 'center', justifyContent: 'center' },
  card: { width: 162, height: 98, borderRadius: 12, overflow: 'hidden', backgroundColor: colors.dusk },
  words: { position: 'absolute', left: 0, right: 0, top: 70, lineHeight: 17, textAlign: 'center' },
});
