/*
 * Lays out the page on which the user swipes through marriage cards. One PageDeck, made through
 * `useModel`, is handed to the likes, the stack and the empty view, so they read the same cards
 * and quota. The buttons call the deck's `press` with the chosen action. The empty view tells how
 * many people were greeted and, while the user isn't certified, offers a way to the certification
 * through the deck.
 */
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { CardButtons, Deck, FilterButton, LikedMe, MyCard } from './deck_parts';
import { PageDeck } from './page_deck';
import { isCertified } from './prompts';

/** The marriage cards of others, on a page of their own. */
export default function BlindScrollIndexPage() {
  const deck = useModel(() => new PageDeck());
  // `press` is called without the deck in front of it, so it must bring its own `this`; a plain
  // method would lose it here.
  const { press, swiping } = deck;
  const buttons = [
    { name: '不喜欢', picture: 'blind_card_dislike', onPress: () => press('pass'), act: swiping, to: false },
    { name: '喜欢', picture: 'blind_bottom_like', onPress: () => press('like'), act: swiping, to: true },
  ];
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="征婚卡" action={<FilterButton />} />
      <View style={s.likes}>
        <MyCard />
        <LikedMe deck={deck} title="喜欢我：" />
      </View>
      <Deck
        deck={deck}
        badge={(left) => <Badge left={left} />}
        empty={<Empty deck={deck} />}
        buttons={<CardButtons buttons={buttons} />}
      />
    </View>
  );
}

/**
 * Positioned absolutely, so it takes no room from what it lies on. Its top left radius of 16
 * equals that of the cards in CardStack and follows their rounded corner.
 */
const Badge = ({ left }: { left: number }) => (
  <View style={s.badge}>
    <Icon name="calendar-heart-fill" size={13} color={colors.white} />
    <Txt size={12} weight={500} color={colors.white}>
      今日推荐：{left}
    </Txt>
  </View>
);

/**
 * Without a quota the greeting counts 0. `isCertified` is asked at each render, so the bar leaves
 * with the next render after certifying, not by itself.
 */
function Empty({ deck }: { deck: PageDeck }) {
  return (
    <View style={s.empty}>
      <View style={s.bubble}>
        <Txt size={12} color={colors.accent}>
          今天你向{deck.quota?.newLikedNum ?? 0}个嘉宾打了招呼，等待Ta们的回应吧!
        </Txt>
        <View style={s.pointer} />
      </View>
      <Img src="images/blind_empty.png" width={176} height={176} />
      <Txt size={20} weight={600} color={colors.ink} style={s.noon}>
        每天中午12点整{'\n'}你会收到最新的推荐嘉宾
      </Txt>
      {!isCertified() && <RealNameBar onPress={deck.goToAuthenticationCenter} />}
    </View>
  );
}

/**
 * `onPress` arrives as a bare function, here a member of the deck, and its promise is dropped: it
 * has to handle its own failures, since nothing waits for it. The tap is reported before it
 * starts.
 */
function RealNameBar({ onPress }: { onPress: () => Promise<void> }) {
  const certify = () => {
    maidianApi.upload('realname_blindcard_add_click', 'visit');
    void onPress();
  };
  return (
    <Tap sinks guard role="button" onPress={certify} style={s.bar}>
      <Txt size={12} weight={500} color={colors.white} style={s.words}>
        完成真人实名认证,额外增加{DorvZTConfigManager.instance.blindRecommendCount}个推荐嘉宾
      </Txt>
      <View style={s.certify}>
        <Txt size={12} weight={600} color={colors.accent}>
          去认证
        </Txt>
      </View>
    </Tap>
  );
}

/**
 * `pointer` is a 12-point square on its corner, in the bubble's colour. Its centre lies 1 point
 * above the bubble's lower edge and half its diagonal is about 8.5, so a tip of some 7.5 points
 * sticks out. `bar` covers the lowest 16 + 60 = 76 points of the empty view, whose bottom padding
 * of 90 keeps the centred content 14 points above it; change these together.
 */
const s = {
  ...sheet({
    likes: { flexDirection: 'row', justifyContent: 'space-between', paddingLeft: 16, paddingRight: 22 },
    badge: {
      position: 'absolute',
      left: 0,
      top: 0,
      height: 28,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      paddingHorizontal: 10,
      borderTopLeftRadius: 16,
      borderBottomRightRadius: 12,
      backgroundColor: colors.amber,
    },
    empty: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 90 },
    bubble: {
      marginBottom: 22,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderRadius: 16,
      backgroundColor: colors.blush,
    },
    pointer: {
      position: 'absolute',
      left: 62,
      bottom: -5,
      width: 12,
      height: 12,
      borderRadius: 2,
      backgroundColor: colors.blush,
      transform: [{ rotate: '45deg' }],
    },
    noon: { marginTop: 10, lineHeight: 30, textAlign: 'center' },
    bar: {
      position: 'absolute',
      left: 12,
      right: 12,
      bottom: 16,
      height: 60,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      paddingHorizontal: 14,
      borderRadius: 16,
      backgroundColor: colors.accentSoft,
    },
    words: { flex: 1 },
    certify: {
      height: 34,
      paddingHorizontal: 16,
      borderRadius: 17,
      justifyContent: 'center',
      backgroundColor: colors.card,
    },
  }),
  ...StyleSheet.create({ page: { flex: 1, paddingBottom: screen.bottom, backgroundColor: colors.ground } }),
};
