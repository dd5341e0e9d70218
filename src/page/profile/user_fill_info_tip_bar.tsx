/*
 * Draws a bar that slides up from the bottom and leads to the editor of the user's own profile.
 * The parent asks `wantsFillInfoTip` whether to mount it; once mounted, the bar opens itself after
 * a short delay and closes on a tap or when the profile has become complete enough. `isOpen`
 * drives both the animation and whether touches are taken. The module variable `wasClosed`
 * outlives the component, so a dismissal also holds for other profiles opened later.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Pulsing } from '#/features/avatar/pulsing';
import { Dadavav } from '#/model/dadavav';
import { getUserIndexFillInfoTipBarEffect, setUserIndexFillInfoTipBarEffect } from '#/utils/prefs/profile';

/** Percent of the user's own profile up to which the bar is shown. */
const INCOMPLETE = 80;

/** Until the app is started again. */
let wasClosed = false;

/**
 * The limit itself still counts as incomplete: 80 shows the bar, 81 does not.
 */
const isIncomplete = () => Dadavav.instance.getDegreeOfCompletion() <= INCOMPLETE;

/**
 * Changing `wasClosed` renders nothing by itself, so a parent sees the new answer when it next
 * asks.
 */
export const wantsFillInfoTip = () => !wasClosed && isIncomplete();

/** On other users' profiles: invites the user to complete the own one. */
export function UserFillInfoTipBar() {
  const shown = useRef(new Animated.Value(0)).current;
  const [isOpen, setOpen] = useState(false);
  // The getter is passed, not called, so React reads the setting once on mount. The pulsing light
  // thus stays for this whole showing, even though the setting is written on the way out.
  const [isNew] = useState(getUserIndexFillInfoTipBarEffect);

  useEffect(() => {
    maidianApi.upload('homepage_guide_show', 'visit');
    // The bar is mounted closed and opens 600 ms later; the cleanup stops the timer so that a page
    // left sooner sets no state.
    const timer = setTimeout(() => setOpen(true), 600);
    return () => {
      clearTimeout(timer);
      setUserIndexFillInfoTipBarEffect();
    };
  }, []);
  // On mount this animates from 0 to 0, which shows nothing; the first visible movement comes when
  // the timer sets `isOpen`.
  useEffect(() => {
    Animated.timing(shown, { toValue: isOpen ? 1 : 0, duration: 200, useNativeDriver: nativeDriver }).start();
  }, [isOpen, shown]);
  // Acts in one direction: an update that brings the profile above the limit closes the bar, while
  // a lower degree does not open it again.
  useEvent('current_user_info.update', () => isIncomplete() || setOpen(false));

  const edit = () => {
    maidianApi.upload('homepage_guide_click', 'click');
    void nav.push('/personal/edit', { source: 'homepage_tipbar' });
  };
  // Unlike `edit`, this sets `wasClosed`, so going to the editor and coming back without changes
  // leaves the bar in place.
  const close = () => {
    wasClosed = true;
    setOpen(false);
    maidianApi.upload('homepage_guide_off', 'click');
  };
  // Opacity and offset share one value: at 0.5 the bar is half transparent and half of `w(40)`
  // below its place. It stays mounted when closed, hence the switch of `pointerEvents` that lets
  // touches through.
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [w(40), 0] });
  return (
    <Animated.View
      style={[s.bar, { opacity: shown, transform: [{ translateY }], pointerEvents: isOpen ? 'auto' : 'none' }]}
    >
      <Gradient colors={gradients.violet} style={s.ground}>
        <Tap aria-label="不再提示" role="button" onPress={close} style={s.close}>
          <Icon name="x-bold" size={12} color={colors.white} />
        </Tap>
        <Tap role="button" onPress={edit} style={s.words}>
          <Txt size={14} weight={500} color={colors.white} lines={1} style={s.text}>
            完善资料可以提升对方的回复率67%
          </Txt>
          <View>
            {isNew && (
              <Pulsing>
                <View style={s.light} />
              </Pulsing>
            )}
            <View style={s.button}>
              <Txt size={14} weight={600} color={colors.link}>
                去完善
              </Txt>
            </View>
          </View>
        </Tap>
      </Gradient>
    </Animated.View>
  );
}

const s = sheet({
  bar: { position: 'absolute', left: 0, right: 0, bottom: 4 },
  /** Reaches under the round corners of the page below. */
  ground: { height: 54, paddingBottom: 14, flexDirection: 'row', alignItems: 'center' },
  close: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, height: 40, flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 14 },
  text: { flex: 1 },
  button: {
    width: 68,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  light: { flex: 1, borderRadius: 16, backgroundColor: colors.dim },
});
