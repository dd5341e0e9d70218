import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { glide } from '#/base/motion';
import { toPage } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TitleIndicator } from '#/components/tab/title_indicator';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { ActivityBtnSwiper } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';
import type { HallTab } from './hall_events';
import { isQuickStarter, type LiveDatingState } from './hall_state';
import { OwnChatRoom } from './own_karaoke_room';
import { quickStart } from './quick_start';

const TITLES: Record<HallTab, string> = { live: '相亲', seven: '交友', private: '专属', chat: '聊天室' };

/** The titles of the hall's tabs, and the buttons of the open one. */
export function HallHeader({ state }: { state: LiveDatingState }) {
  const { tabs, tab, titles } = state;
  return (
    <View style={s.header}>
      <TitleIndicator
        controller={titles}
        itemCount={tabs.length}
        itemWidth={52}
        inActiveZoom={0.67}
        showUnderLine={false}
        transformEnd
        itemBuilder={(index, scale) => <Title tab={tabs[index]} scale={scale} />}
      />
      {!(isQuickStarter() && state.hasQuickEntry) && <ActivityBtnSwiper pos={PendantsAt.hall} />}
      {tab === 'chat' ? (
        <Arriving key="chat">
          <OwnChatRoom room={state.chatRoom} />
        </Arriving>
      ) : (
        <Arriving key="rooms">
          <Entries state={state} />
        </Arriving>
      )}
    </View>
  );
}

function Title({ tab, scale }: { tab?: HallTab; scale: number }) {
  if (!tab) return null;
  const weight = { fontWeight: scale > 0.88 ? '600' : '400' } as const;
  return (
    <Txt size={24} color={colors.ink} style={[s.title, tab === 'chat' && s.long, weight]}>
      {TITLES[tab]}
    </Txt>
  );
}

function Entries({ state }: { state: LiveDatingState }) {
  const isQuick = isQuickStarter();
  if (isQuick && isProfitHidden()) return null;
  const start = () => {
    state.hideTip();
    quickStart();
  };
  return (
    <>
      <Entry name="搜索" src="images/live_dating_search.png" size={24} onPress={toPage('/search_page')} />
      {isQuick && <Entry name="快速相亲" src="images/quick_start_live.png" onPress={start} />}
      {state.hasQuickEntry && !isProfitHidden() && (
        <Entry name="派对房间" src="images/quick_enter_room.png" onPress={toPage('/party_room_list')} />
      )}
    </>
  );
}

interface EntryProps {
  name: string;
  src: string;
  size?: number;
  onPress: () => void;
}

const Entry = ({ name, src, size = 34, onPress }: EntryProps) => (
  <Tap sinks guard role="button" aria-label={name} onPress={onPress} style={s.entry}>
    <Img src={src} width={size} height={size} />
  </Tap>
);

/** Slides in from the right. */
function Arriving({ children }: { children: ReactNode }) {
  const [way] = useState(() => new Animated.Value(0));
  useEffect(() => glide(way, { to: 1, ms: 500, easing: Easing.inOut(Easing.ease) }), [way]);
  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [w(100), 0] });
  return <Animated.View style={[s.entries, { opacity: way, transform: [{ translateX }] }]}>{children}</Animated.View>;
}

const s = sheet({
  header: {
    height: 54,
    marginTop: screen.top / w(1) + 12,
    paddingLeft: 14,
    paddingRight: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { width: 52, height: 26, lineHeight: 26, textAlign: 'center' },
  long: { width: 76 },
  entries: { flexDirection: 'row', alignItems: 'center' },
  entry: { width: 38, height: 38, alignItems: 'center', justifyContent: 'center' },
});
