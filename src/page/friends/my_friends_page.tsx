/*
 * Puts five lists of people and clubs under one tab bar, with counts in the header and badges on
 * the tabs. FriendsPageState fetches the counts, picks the tab to open and counts again when a
 * relation changes. The shared TabController links the bar, the pages and the header, and the tabs
 * table gives each position its title, count, badge, tracking and page. Leaving the page sends the
 * server the times at which lists were seen.
 */
import { type ComponentType, useEffect, useState } from 'react';
import { View } from 'react-native';
import { friendAction } from '#/api/friend_action';
import { Controller, useController, useModel } from '#/base/controller';
import { useObs } from '#/base/observable';
import { int, record } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { useBadges } from '#/components/badge/use_badges';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import type { BadgeType } from '#/control/badge_manager';
import { click, visit } from '#/control/track/event';
import {
  trackMaillistDatingCloseFriendClick,
  trackMaillistDatingFansClick,
  trackMaillistDatingFollowClick,
  trackMaillistDatingFriendClick,
  trackMmiallistDatingGroupClick,
} from '#/control/track/track_social';
import { untilTold } from '#/control/until_told';
import { FriendItemManager } from '#/control/user/friend_item_manager';
import { SocialHeadWidget } from '#/features/conversations/social_head';
import { openSocialPage } from '#/features/conversations/social_pages';
import { CloseFriendPage } from './close_friends';
import { BlindDatePageView } from './clubs_tab';
import { FriendItemPage } from './friend_list';
import { CloseFriendRows } from './friend_rows';
import { LimitBar } from './limit_bar';
import { showCloseFriendQuestions, showGiftGuide } from './prompts';

interface FriendsTab {
  title: string;
  /**
   * Names the field of AddressBook with this tab's number, which the header shows and the choice
   * of the first tab reads.
   */
  count: 'friend' | 'follow' | 'fans' | 'group' | 'closeFriend';
  /**
   * The badge on the tab; left out for follows, where no number is shown.
   */
  news?: BadgeType;
  track: () => void;
  Page: ComponentType;
}

class AddressBook extends record({
  friend: int(0),
  follow: int(0),
  fans: int(0),
  group: int(0),
  closeFriend: int(0),
}) {}

/**
 * Also part of the friends tab's track, so it is reported when the page opens and at each later
 * turn to that tab.
 */
const trackShow = visit('friend_myself_show');
const trackSetup = click('closefriend_setup');

const tabs: readonly FriendsTab[] = [
  {
    title: '好友',
    count: 'friend',
    news: 'contactFriend',
    track() {
      trackMaillistDatingFriendClick();
      trackShow();
    },
    // Defined once at module level, as in the other tabs. A component created during render would
    // be a new type each time, and React would remount the list and lose its state.
    Page: () => <FriendItemPage type="myFriends" />,
  },
  {
    title: '关注',
    count: 'follow',
    track: trackMaillistDatingFollowClick,
    Page: () => <FriendItemPage type="myFollows" />,
  },
  {
    title: '粉丝',
    count: 'fans',
    news: 'contactFans',
    track: trackMaillistDatingFansClick,
    Page: () => <FriendItemPage type="myFans" />,
  },
  {
    title: '相亲吧',
    count: 'group',
    news: 'contactMakeWife',
    track: trackMmiallistDatingGroupClick,
    Page: BlindDatePageView,
  },
  {
    title: '密友',
    count: 'closeFriend',
    news: 'contactMiFriend',
    track: trackMaillistDatingCloseFriendClick,
    Page: CloseFriendPage,
  },
];
/**
 * Found by component, so the tabs can be reordered freely. This works only while the table holds
 * the component itself and not a wrapper around it.
 */
const CLUBS = tabs.findIndex(({ Page }) => Page === BlindDatePageView);
const CLOSE_FRIENDS = tabs.findIndex(({ Page }) => Page === CloseFriendPage);

/** What changes the counts while the page is open. */
const CHANGES = ['user.followed', 'user.unfollowed', 'refresh_my_friends_list', 'corner-status-changed'] as const;

/** How many users are in each list. The first list that isn't empty opens; if all are empty, the clubs. */
class FriendsPageState extends Controller {
  readonly controller = new TabController();
  counts = new AddressBook();

  override async onInit() {
    // Listening begins before the first count, so a change during the wait isn't missed.
    for (const event of CHANGES) this.listen(event, () => void this.#count());
    await this.#count();
    const first = tabs.findIndex(({ count }) => this.counts[count] > 0);
    // The count takes time, and meanwhile the page may have closed or the user may have turned to
    // another tab; only a page still at tab 0 is moved. With no friends but 3 follows, first is 1.
    // If all counts are 0, findIndex gives -1 and the clubs at position 3 open.
    if (!this.closed && this.controller.index.value === 0) this.controller.animateTo(first < 0 ? CLUBS : first);
  }

  async #count() {
    const ask = async () => (await friendAction.doGetAddressBookCount()).read((data) => AddressBook.fromJson(data));
    // Without an answer the counts from before stay, so a failed recount doesn't blank the header.
    this.counts = (await untilTold(this, ask)) ?? this.counts;
    this.update();
  }
}

/** The user's address book. */
export default function MyFriendsPage({ fromPage }: { fromPage: string }) {
  const state = useModel(() => new FriendsPageState());
  // CloseFriendPage makes this model, so there may be none yet, hence the optional access below.
  // Once the list is known and full, the bar shows above every tab, not just above the close
  // friends.
  const friends = useController(CloseFriendRows);
  const tab = useObs(state.controller.index);
  const { title, count } = tabs[tab] ?? { title: '', count: 'friend' };
  useEffect(() => {
    trackShow();
    // Runs when the page unmounts, so lists opened during the whole visit are told together.
    return () => void FriendItemManager.uploadServerTimes();
  }, []);
  // Called when the pager changes its page. In a live room the guide to the gift is left out.
  const turned = (to: number) => {
    tabs[to]?.track();
    if (to === CLOSE_FRIENDS && fromPage !== 'LiveRoom') showGiftGuide();
  };
  // The number is added to the title only when it is above 0: "关注(3)", but plain "关注" for none.
  // The two buttons belong to the close friends and vanish on other tabs.
  return (
    <View style={s.page}>
      <SocialHeadWidget
        fromPage={fromPage}
        title={state.counts[count] > 0 ? `${title}(${state.counts[count]})` : title}
        action={<View style={s.buttons}>{tab === CLOSE_FRIENDS && <CloseFriendButtons />}</View>}
      />
      <View style={s.tabs}>
        <H_TabBar
          tabs={tabs.map((one) => <Title key={one.title} tab={one} />)}
          controller={state.controller}
          labelPadding={0}
          {...pageTabs}
        />
      </View>
      {friends?.isFull && <LimitBar friends={friends} />}
      <H_TabBarView controller={state.controller} onPageChanged={turned}>
        {tabs.map((one) => (
          <one.Page key={one.title} />
        ))}
      </H_TabBarView>
    </View>
  );
}

/**
 * One shared empty array for tabs without a badge, so useBadges doesn't get a new one at each
 * render.
 */
const NONE: readonly BadgeType[] = [];

function Title({ tab: { title, news } }: { tab: FriendsTab }) {
  // State keeps the array made at the first render. A literal passed to useBadges directly would
  // be a different array each time.
  const [badges] = useState(() => (news ? [news] : NONE));
  return (
    <View style={s.tab}>
      <H_Tab text={title} />
      <View style={s.news}>
        <UnreadNumberWidget count={useBadges(badges)} />
      </View>
    </View>
  );
}

const CloseFriendButtons = () => (
  <>
    <HeadButton icon="question-fill" label="密友说明" onPress={showCloseFriendQuestions} />
    <HeadButton
      icon="gift-fill"
      label="设置密友礼物"
      onPress={() => {
        // Reported before the page for choosing the gift opens.
        trackSetup();
        openSocialPage('/set_friend_gift');
      }}
    />
  </>
);

/**
 * The button shows only an icon, so the label is what a screen reader announces.
 */
const HeadButton = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Tap guard role="button" aria-label={label} onPress={onPress} style={s.button}>
    <Icon name={icon} size={22} color={colors.muted} />
  </Tap>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  tabs: { height: 46, alignItems: 'center', borderBottomWidth: 0.5, borderColor: colors.line },
  tab: { width: 75 },
  news: { position: 'absolute', top: 4, right: 4 },
  buttons: { flexDirection: 'row', marginRight: 6 },
  button: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
});
