/*
 * Shows a row of titles above the pages they open. `MessageTabs` picks the tabs that the current
 * user has and draws them anew when the user or the paid greetings change. `Tabs` ties titles,
 * pages and jumps from elsewhere to one controller, whose index also decides what stands at the
 * right end. Each title follows its own badges.
 */
import { type ComponentType, type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useEvent, useRedrawAt } from '#/base/controller';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { NewsDot } from '#/components/badge/news_dot';
import { useBadges } from '#/components/badge/use_badges';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { TitleIndicator } from '#/components/tab/title_indicator';
import type { BadgeType } from '#/control/badge_manager';
import { ChatMakeFriendNewPage } from '#/features/greetings/paid/greetings_page';
import { GreetingsMenuButton } from '#/features/greetings/paid/menu_button';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import { Dadavav } from '#/model/dadavav';
import { SocialMessageListWidget } from './conversation_list';
import { SocialJoinLiveRecord } from './link_records';

/**
 * The order in the list is the order on the screen, and `isThere` is asked at each drawing, so it
 * has to answer at once.
 */
interface MessageTab {
  /** Its name in links and statistics. */
  name: string;
  title: string;
  /** Without it, all users have the tab. */
  isThere?: () => boolean;
  Page: ComponentType;
  /** The title has a dot while one of these badges isn't 0. */
  news?: readonly BadgeType[];
  /** Stands at the right end while the tab is open, in place of the friends button. */
  Button?: ComponentType;
}

/** The tabs of the page 消息, which also opens over a room. */
const messageTabs: readonly MessageTab[] = [
  {
    name: 'message',
    title: '消息',
    Page: SocialMessageListWidget,
    news: [
      'systemMsgUnread',
      'privateMsgUnread',
      'visitorUnread',
      'likedMeUnread',
      'cornerMsgUnread',
      'blindLikedMe',
      'followMeUnread',
      'companyCallHistoryUnread',
    ],
  },
  {
    name: 'join_live_record',
    title: '上过麦',
    isThere: () => Dadavav.instance.isMatchmaker(),
    Page: SocialJoinLiveRecord,
  },
  {
    name: 'make_say_hi',
    title: '聊聊交友',
    // Without paid greetings to ask, the tab is left out.
    isThere: () => paidGreetings()?.getActivityInTimeBool() ?? false,
    Page: ChatMakeFriendNewPage,
    news: ['makeSayhiMsgUnread'],
    Button: GreetingsMenuButton,
  },
];

interface MessageTabsProps {
  /**
   * The default tabs are used when this is left out.
   */
  all?: readonly MessageTab[];
  /** Stands at the right end unless the open tab has something of its own there. */
  button: ReactNode;
  headStyle: StyleProp<ViewStyle>;
  pageStyle?: StyleProp<ViewStyle>;
  /**
   * Gets the name of the tab whose page has come up.
   */
  onTab?: (name: string) => void;
}

/** Titles above their pages. */
export function MessageTabs({ all = messageTabs, ...props }: MessageTabsProps) {
  // `isThere` is a plain function that nothing watches, so these two events are what makes it be
  // asked again.
  useRedrawAt('current_user_info.update');
  useRedrawAt('chatMakeFriends_user_role_refresh');
  const tabs = all.filter(({ isThere }) => isThere?.() ?? true);
  // When a tab comes or goes, the first one opens.
  return <Tabs key={tabs.map(({ name }) => name).join()} tabs={tabs} {...props} />;
}

interface TabsProps extends Omit<MessageTabsProps, 'all'> {
  /**
   * Already filtered, so a place counts only the tabs this user has: `make_say_hi` is at 1, not 2,
   * when `join_live_record` is missing.
   */
  tabs: readonly MessageTab[];
}

function Tabs({ tabs, button, headStyle, pageStyle, onTab }: TabsProps) {
  // Made once for each set of tabs; a changed `key` mounts this component anew and brings a fresh
  // controller.
  const [controller] = useState(() => new TabController());
  useEvent('jump_to_index_page_universal_secondary', ({ primary_tab, secondary_tab }) => {
    if (primary_tab !== 'social') return;
    const index = tabs.findIndex(({ name }) => name === secondary_tab);
    // `findIndex` gives -1 for a name that is unknown or not among this user's tabs, and
    // `Math.max` turns that into the first tab.
    controller.animateTo(Math.max(0, index));
  });
  // Reading the index through `useObs` redraws the head when the tab changes, so the right end
  // fits the open tab.
  const Button = tabs[useObs(controller.index)]?.Button;
  return (
    <>
      <View style={[s.head, headStyle]}>
        <TitleIndicator
          controller={controller}
          itemCount={tabs.length}
          itemWidth={66}
          inActiveZoom={0.7}
          showUnderLine={false}
          transformEnd
          itemBuilder={(index, scale) => <Title tab={tabs[index]} isLarge={scale > 0.85} />}
        />
        {Button ? <Button /> : button}
      </View>
      <View style={[s.pages, pageStyle]}>
        <H_TabBarView controller={controller} onPageChanged={(at) => onTab?.(tabs[at]?.name ?? '')}>
          {tabs.map(({ name, Page }) => (
            <View key={name} style={StyleSheet.absoluteFill}>
              <Page />
            </View>
          ))}
        </H_TabBarView>
      </View>
    </>
  );
}

/**
 * One shared array, so that a tab without news hands over the same one at each drawing.
 */
const NONE: readonly BadgeType[] = [];

function Title({ tab, isLarge }: { tab?: MessageTab; isLarge: boolean }) {
  // A hook has to be called at each drawing, so a tab without news asks for no badges instead of
  // skipping the call.
  const news = useBadges(tab?.news ?? NONE);
  return (
    <View style={s.title}>
      <Txt size={24} weight={isLarge ? 600 : 400} color={colors.ink}>
        {tab?.title}
      </Txt>
      {news > 0 && <NewsDot top={3} right={2} />}
    </View>
  );
}

/**
 * The pages are positioned absolutely and give their container no height; `flex: 1` does, and the
 * clipping keeps them inside it.
 */
const s = sheet({
  pages: { flex: 1, overflow: 'hidden' },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexDirection: 'row', alignSelf: 'flex-start', paddingRight: 10 },
});
