/*
 * Shows one user's marriage card in a scroll view, with a stamp, a menu and a bottom button where
 * it is one's own. What to show is decided by `MyCardState`, which loads the card and keeps the
 * flags; the page draws them and passes taps on. Deleting goes through a bottom menu here and a
 * confirmation in the state.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import type { UserInfo } from '#/model/user';
import { BlindDateLongItemCard } from './long_card';
import { MyCardState } from './my_card_state';

/** A user's marriage card. One's own also shows its review status, and can be changed or deleted. */
export default function BlindDateMyCardB({ user }: { user: UserInfo }) {
  // The state is made from the user of the first call; its methods used below as callbacks are
  // arrow functions, so they keep their `this`.
  const state = useModel(() => new MyCardState(user));
  // The system's back leads to the same place as the header's: `leave` may skip several pages,
  // which a plain back wouldn't.
  useBack(() => {
    state.leave();
    return true;
  });
  const deleteCard = async () => {
    const items = [{ title: '删除', textStyle: { color: colors.danger } }];
    // Closing the menu without a choice ends it here. After a choice `deleteCard` still asks for
    // confirmation before anything is sent.
    if (await showBottomPop({ tips: '删除我的征婚卡', items })) await state.deleteCard();
  };
  // `hasCard` needs a known status, so the menu is missing while loading and again once the card
  // is deleted.
  const more = state.hasCard && state.isOwn && (
    <Tap guard role="button" aria-label="更多" onPress={deleteCard} style={s.more}>
      <Icon name="dots-three-bold" size={24} />
    </Tap>
  );
  // The order of the cases matters: a card already loaded stays visible when a later load fails,
  // and the retry view appears only without one. Before the first answer none of the cases holds
  // and the space stays blank, so nobody is told too early that there is no card. The bottom
  // button waits for `isKnown` as well, and gets no handler while the card is in review.
  return (
    <Gradient colors={[colors.blush, colors.blush, colors.ground, colors.ground]} direction="down" style={s.page}>
      <CommonHeaderWidget title={state.title} onBack={state.leave} action={more} />
      <View style={s.card}>
        {state.cornerModel ? (
          <ScrollView showsVerticalScrollIndicator={false}>
            <BlindDateLongItemCard cornerModel={state.cornerModel} notApproved={!state.isPublished} />
            {!!state.statusImageUrl && <Img src={state.statusImageUrl} width={72} fit="contain" style={s.stamp} />}
          </ScrollView>
        ) : state.isFailed ? (
          <NotLoaded isLarge what="征婚卡" retry={state.load} style={s.whole} />
        ) : (
          state.isKnown && <Nothing isOwn={state.isOwn} />
        )}
      </View>
      {state.isOwn && state.isKnown && (
        <JhButton text={state.bottomTitle} onPressed={state.canPublish ? state.publish : undefined} style={s.publish} />
      )}
    </Gradient>
  );
}

/**
 * Shown only after an answer without a card; the wording depends on whose card it is.
 */
const Nothing = ({ isOwn }: { isOwn: boolean }) => (
  <View style={[s.whole, s.nothing]}>
    <Img src="images/blind_empty.png" width={176} height={176} />
    <Txt size={16} color={colors.muted}>
      {isOwn ? '你还没有征婚卡' : 'Ta还没有征婚卡'}
    </Txt>
  </View>
);

/**
 * The page's bottom padding is worked out once, when the module loads: the screen's bottom inset,
 * but at least `w(14)`, so the button keeps its distance where the inset is 0.
 */
const s = {
  ...sheet({
    more: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
    card: {
      flex: 1,
      marginTop: 8,
      marginHorizontal: 12,
      borderRadius: 16,
      overflow: 'hidden',
      backgroundColor: colors.card,
      boxShadow: shadows.card,
    },
    stamp: { position: 'absolute', left: 12, top: 12 },
    publish: { marginTop: 12, marginHorizontal: 28 },
    nothing: { gap: 12, paddingBottom: 40 },
  }),
  ...StyleSheet.create({
    page: { flex: 1, paddingBottom: Math.max(screen.bottom, w(14)) },
    whole: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  }),
};
