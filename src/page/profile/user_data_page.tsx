/*
 * Puts a profile together and links its scrolling, tabs and swipes. The moment list scrolls the
 * whole page: photos, facts and tabs are its header, and the first tab takes the place of its
 * rows. Each scroll position goes to an animated value for the top bar, to a ref for the swipes
 * and to two flags for what appears or disappears. Once the tabs reach the top bar, a second copy
 * of them is laid over the list. `state` is made first, because the relation and the honours are
 * built from it.
 */
import { useRef, useState } from 'react';
import { Animated, View, type ViewStyle } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { MomentList } from '#/features/moments/moment_list';
import { AboutTab } from './about_tab';
import { ActionBar } from './action_bar';
import { ActionTip } from './action_tip';
import { Album } from './album';
import { BasicInfo } from './basic_info';
import { FirstMoment } from './first_moment';
import { Menu } from './menu';
import { ProfileHonours } from './profile_honours';
import { ProfileRelation } from './profile_relation';
import { ProfileTabs, TABS_HEIGHT } from './profile_tabs';
import { barHeight, TopBar } from './top_bar';
import { useSwipe } from './use_swipe';
import { ABOUT, MOMENTS, type UserDataPageProps, UserDataPageState } from './user_data_state';

/** A profile: photos and facts, two tabs below them, and the buttons to get in touch. */
export default function UserDataPage(props: UserDataPageProps) {
  const route = useRoute();
  const state = useModel(() => new UserDataPageState(props));
  const relation = useModel(() => new ProfileRelation(state, () => void route.close()));
  const honours = useModel(() => new ProfileHonours(state.userInfo.id));
  const { moments, tab, isSelf, userInfo } = state;
  // The page reads `moments` directly, for the empty case and the count, so it must also be drawn
  // again when the list changes.
  useRedraw(moments);

  const scrolled = useRef(new Animated.Value(0)).current;
  // A ref rather than state: the swipe reads it when a finger moves, and no render is needed for
  // it.
  const offset = useRef(0);
  /** The scroll position from which on the tabs stay below the top bar. */
  const [pinAt, setPinAt] = useState(Number.POSITIVE_INFINITY);
  // Stays false until the tabs are laid out, because no position reaches an infinite `pinAt`.
  const [isPinned, setPinned] = useState(false);
  const [isScrolled, setScrolled] = useState(false);
  const [isMenuOpen, setMenuOpen] = useState(false);

  const choose = (next: number) => {
    // While the tabs are pinned, the other tab would open somewhere in its middle. Going back to
    // `pinAt` puts its beginning right below them.
    if (isPinned && next !== tab) moments.view.current?.toOffset(pinAt);
    state.choose(next);
  };
  const swipe = useSwipe({
    // The right side is the place of the tabs on the screen. With a bar of 90, `pinAt` 500 and an
    // offset of 200 it is 390, so swipes higher up are left to the photos. Before the layout it is
    // infinite and no swipe begins.
    mayBegin: (y) => y > barHeight + pinAt - offset.current,
    // With two tabs the direction alone names the target; swiping further in the same direction
    // chooses the current tab again, which doesn't scroll.
    turn: (by) => choose(by > 0 ? MOMENTS : ABOUT),
  });
  const tabs = <ProfileTabs page={state} onChoose={choose} />;
  const about = <AboutTab user={userInfo} honours={honours} />;
  // Undefined lets the list show its own rows.
  const content = tab === ABOUT ? about : moments.isOwnAndEmpty ? <FirstMoment moments={moments} /> : undefined;

  return (
    <View style={s.page} {...swipe}>
      <MomentList
        list={moments}
        card={{ fromPage: 'user_index' }}
        nobody="Ta还没有发过动态呦~"
        top={20}
        onShown={moments.shown}
        onRefresh={undefined}
        onScroll={(at) => {
          offset.current = at;
          scrolled.setValue(at);
          // Called for each position, but React draws again only when the flag changes.
          setPinned(at >= pinAt);
          setScrolled(at >= w(50));
        }}
        header={
          <View>
            <Album page={state} />
            <BasicInfo user={userInfo} wornMedal={honours.wornMedal} />
            <View onLayout={({ nativeEvent }) => setPinAt(nativeEvent.layout.y - barHeight)}>{tabs}</View>
          </View>
        }
        instead={content && <View style={s.content}>{content}</View>}
      />
      {!isSelf && <ActionBar relation={relation} />}
      <TopBar page={state} {...{ scrolled, isScrolled }} onMenu={() => setMenuOpen(true)} />
      {isPinned && <View style={s.pinned}>{tabs}</View>}
      {!isSelf && (
        <>
          <ActionTip isNeeded={relation.isKnown && !relation.mayWrite && !isScrolled && tab === ABOUT} />
          <Menu relation={relation} isOpen={isMenuOpen} close={() => setMenuOpen(false)} />
        </>
      )}
    </View>
  );
}

/**
 * `pinned` sits at `barHeight`, exactly where the tabs of the header are when the position equals
 * `pinAt`, so the copy appears without a jump. On a screen 800 high with a bar of 90 and tabs of
 * 50, `content` is at least 660 high.
 */
const s = {
  /** In browsers: the page handles swipes to the side itself. */
  page: { flex: 1, backgroundColor: colors.card, touchAction: 'pan-y' } as ViewStyle,
  /** High enough for the tabs to reach their pinned place. */
  content: { minHeight: screen.height - barHeight - w(TABS_HEIGHT) } as const,
  pinned: { position: 'absolute', left: 0, right: 0, top: barHeight, boxShadow: `0 1px 0 ${colors.line}` } as const,
};
