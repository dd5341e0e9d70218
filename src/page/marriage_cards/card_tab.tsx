/*
 * Shows the marriage cards as a tab with its own header row. One TabDeck serves the likes, the
 * stack and the empty view, and the three buttons call its `press`, one of them to chat. The empty
 * view is itself a list: its header holds the day's count, the countdown and the offer to certify,
 * and the recommended rooms follow as rows, so everything scrolls together.
 */
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { PagedList } from '#/base/views/paged_list';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { CardButtons, Deck, FilterButton, LikedMe, MyCard } from './deck_parts';
import { BlindDateCountDownWidget } from './noon';
import { isCertified } from './prompts';
import { HostTile, MoreRooms, trackShownHost } from './recommended_hosts';
import { TabDeck } from './tab_deck';

/** The marriage cards of others, as a tab of the home page. */
export default function IndexBlindDatePage() {
  const deck = useModel(() => new TabDeck());
  // Taken off the deck and called alone by the buttons, so it must not depend on `this` being set
  // by the call.
  const { press } = deck;
  const buttons = [
    { name: '不喜欢', picture: 'blind_card_dislike', onPress: () => press('pass') },
    { name: '聊天', picture: 'blind_bottom_chat', onPress: () => press('chat'), small: true },
    { name: '喜欢', picture: 'blind_bottom_like', onPress: () => press('like') },
  ];
  return (
    <View style={s.page}>
      <View style={s.header}>
        <FilterButton onPress={() => maidianApi.upload('blindcorner_click_filter', 'click')} />
        <MyCard />
        <View style={s.likes}>
          <LikedMe deck={deck} />
        </View>
      </View>
      <Deck deck={deck} empty={<Empty deck={deck} />} buttons={<CardButtons buttons={buttons} />} />
    </View>
  );
}

/**
 * Both `quota` and the rooms are read at each render: without a quota the count is 0, and without
 * rooms their heading is left out while the rest of the header stays.
 */
function Empty({ deck }: { deck: TabDeck }) {
  const { quota, recommendRooms: rooms } = deck;
  const header = (
    <>
      <View style={s.liked}>
        <Img src="images/blind_empty.png" width={132} height={132} />
        <Txt size={18} weight={600} color={colors.ink}>
          你今天喜欢了{quota?.newLikedNum ?? 0}个异性嘉宾
        </Txt>
        <Txt size={14} color={colors.faint} style={s.noon}>
          每天中午12:00，为你推荐新嘉宾
        </Txt>
        <BlindDateCountDownWidget />
      </View>
      {(!isCertified() || quota?.hasChance) && <Heading text="获得更多嘉宾推荐" />}
      {!isCertified() && <RealNameCard />}
      {rooms.length > 0 && <Heading text="去发现更多喜欢的人" />}
    </>
  );
  // The list is drawn even when there are no rooms, because the header carries the message and the
  // countdown. The footer's condition compares with 0 on purpose: it yields `false`, which React
  // skips, whereas a bare `rooms.length &&` would hand over the number 0 to be drawn.
  return (
    <PagedList
      data={rooms}
      columns={2}
      header={header}
      row={(room, index) => <HostTile room={room} index={index} />}
      onShown={trackShownHost}
      footer={rooms.length > 0 && <MoreRooms />}
    />
  );
}

/**
 * The line after the text takes whatever width the text leaves, so headings of different lengths
 * end at the same right edge.
 */
const Heading = ({ text }: { text: string }) => (
  <View style={s.heading}>
    <Txt size={16} weight={600} color={colors.ink}>
      {text}
    </Txt>
    <View style={s.rule} />
  </View>
);

/**
 * Needs nothing from the deck: it reports the tap and then opens the certification through
 * `jumpUtil`. The promised number of extra cards comes from the remote configuration and is read
 * when the card renders, so a later change shows only with another render.
 */
function RealNameCard() {
  const certify = () => {
    maidianApi.upload('realname_blindcard_add_click', 'visit');
    jumpUtil.jumpToAttestPage();
  };
  return (
    <Tap sinks guard role="button" onPress={certify} style={s.card}>
      <View style={s.shield}>
        <Icon name="shield-check-fill" size={24} color={colors.accent} />
      </View>
      <View style={s.words}>
        <Txt size={16} weight={600} color={colors.ink}>
          实名认证
        </Txt>
        <Txt size={12} color={colors.faint}>
          增加{DorvZTConfigManager.instance.blindRecommendCount}个推荐嘉宾
        </Txt>
      </View>
      <View style={s.go}>
        <Txt size={14} weight={500} color={colors.accent}>
          去完成
        </Txt>
      </View>
    </Tap>
  );
}

/**
 * In `header`, `likes` fills the free width and aligns its content to the end, which pushes
 * LikedMe to the right; `words` does the same for the button of the certification card. Radii are
 * half the height where a round shape is wanted: 22 of 44 makes `shield` a circle, 16 of 32 gives
 * `go` round ends. Change such pairs together. `page` starts below `screen.top`, since the header
 * row is the first thing drawn in it.
 */
const s = {
  ...sheet({
    header: {
      height: 52,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      paddingLeft: 6,
      paddingRight: 22,
    },
    likes: { flex: 1, alignItems: 'flex-end' },
    liked: { alignItems: 'center', paddingTop: 20, paddingBottom: 14 },
    noon: { marginTop: 8, marginBottom: 16 },
    heading: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      marginTop: 16,
      marginBottom: 12,
      marginHorizontal: 16,
    },
    rule: { flex: 1, height: 1, backgroundColor: colors.line },
    card: {
      height: 72,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      marginHorizontal: 12,
      paddingHorizontal: 14,
      borderRadius: 16,
      backgroundColor: colors.card,
      boxShadow: shadows.card,
    },
    shield: {
      width: 44,
      height: 44,
      borderRadius: 22,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.blush,
    },
    words: { flex: 1, gap: 4 },
    go: {
      height: 32,
      paddingHorizontal: 16,
      borderRadius: 16,
      borderWidth: 1,
      borderColor: colors.accent,
      justifyContent: 'center',
    },
  }),
  ...StyleSheet.create({ page: { flex: 1, paddingTop: screen.top, backgroundColor: colors.ground } }),
};
