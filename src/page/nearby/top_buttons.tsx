/*
 * Draws two sets of buttons in the same place and shows the one that belongs to the open tab.
 * `TopButtons` turns the tab into an on or off for each `Fading`, which moves its set in or out
 * and keeps it mounted afterwards. Visibility of the user removes single buttons within a set and
 * does not affect the fading.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { QuelvarTab } from '#/control/nearby_tabs';
import { DynamicNoticeWidget } from '#/features/moments/notice_entry';
import { PublishButton } from '#/features/moments/publish_button';
import { ActivityBtnSwiper } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';
import { WelfareCenterWidget } from '#/features/room_entries/welfare_center';
import { showMakeFriendCondition } from './make_friend_condition';

interface TopButtonsProps {
  /**
   * Without a tab, or with one other than 'nearby' and 'dynamic', both sets are faded out.
   */
  tab?: QuelvarTab;
  /** A user who hides can neither filter nor publish here. */
  isVisible: boolean;
}

/** The buttons of the open list. One set fades out as the other comes in. */
export const TopButtons = ({ tab, isVisible }: TopButtonsProps) => (
  <View style={s.place}>
    <Fading isOn={tab === 'nearby'}>
      <NearbyTopBtnWidget showSelectEntry={isVisible} />
    </Fading>
    <Fading isOn={tab === 'dynamic'}>
      <DynamicTopBtnWidget showPublishEntry={isVisible} />
    </Fading>
  </View>
);

const NearbyTopBtnWidget = ({ showSelectEntry }: { showSelectEntry: boolean }) => (
  <>
    <ActivityBtnSwiper pos={PendantsAt.nearby} />
    {!isProfitHidden() && <WelfareCenterWidget size={32} />}
    {showSelectEntry && (
      <Tap sinks guard role="button" aria-label="筛选" onPress={select} style={s.select}>
        <Icon name="sliders-horizontal-bold" size={23} color={colors.ink} />
      </Tap>
    )}
  </>
);

function select() {
  maidianApi.upload('homepagev2_chooserukou', 'click');
  void showMakeFriendCondition();
}

const DynamicTopBtnWidget = ({ showPublishEntry }: { showPublishEntry: boolean }) => (
  <>
    {!isProfitHidden() && <WelfareCenterWidget size={32} />}
    {showPublishEntry && (
      <>
        <DynamicNoticeWidget />
        <PublishButton />
      </>
    )}
  </>
);

/** Fades in once the other set has gone. Its content is mounted when it is first shown. */
function Fading({ isOn, children }: { isOn: boolean; children: ReactNode }) {
  // Once true, this stays true: the content is still there to fade out, and keeps its state for
  // the next time. It is set while rendering, so the buttons are mounted in the same pass that
  // turns the set on.
  const wasOn = useRef(isOn);
  wasOn.current ||= isOn;
  // Starts at its final value, so a set that is on from the beginning appears without fading in.
  const way = useRef(new Animated.Value(isOn ? 1 : 0)).current;
  useEffect(() => glide(way, { to: isOn ? 1 : 0, ms: 300, easing: Easing.inOut(Easing.ease) }), [way, isOn]);
  // Both sets glide over the same 300 ms. The lower half of the way is fully transparent, so the
  // leaving set is gone at 0.5, just where the other begins to show. At 0.75 the opacity is 0.5
  // and a quarter of the shift remains.
  const opacity = way.interpolate({ inputRange: [0, 0.5, 1], outputRange: [0, 0, 1] });
  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [w(24), 0] });
  return (
    <Animated.View
      aria-hidden={!isOn}
      style={[s.buttons, { opacity, transform: [{ translateX }], pointerEvents: isOn ? 'auto' : 'none' }]}
    >
      {wasOn.current && children}
    </Animated.View>
  );
}

/**
 * Both sets lie on top of each other at the right edge. That is why a set that is off gives up
 * touches as well as its opacity; otherwise it could catch the taps meant for the other.
 */
const s = sheet({
  place: { flex: 1, height: 44 },
  buttons: { position: 'absolute', right: 0, top: 0, bottom: 0, flexDirection: 'row', alignItems: 'center', gap: 4 },
  select: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
