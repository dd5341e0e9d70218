import { ScrollView, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { showSheet, useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import type { UserInfo } from '#/model/user';
import { BlindDateLongItemCard } from './long_card';
import { MyCardState } from './my_card_state';

/** Somebody's marriage card. The user sees what the house says of his own, and changes or deletes it here. */
export default function BlindDateMyCardB({ user }: { user: UserInfo }) {
  const s = useModel(() => new MyCardState(user));
  useBack(() => {
    s.leave();
    return true;
  });
  const deleteCard = async () => {
    if (await showSheet<boolean>(<BlindDateDeleteCard />, { full: true })) await s.deleteCard();
  };
  const more = s.hasCard && s.isOwn && (
    <Tap guard role="button" aria-label="更多" onPress={deleteCard} style={styles.more}>
      <Icon name="dots-three-bold" size={24} />
    </Tap>
  );
  return (
    <Gradient colors={[colors.blush, colors.blush, colors.ground, colors.ground]} direction="down" style={styles.page}>
      <CommonHeaderWidget title={s.title} onBack={s.leave} action={more} />
      <View style={styles.card}>
        {s.cornerModel ? (
          <ScrollView showsVerticalScrollIndicator={false}>
            <BlindDateLongItemCard cornerModel={s.cornerModel} notApproved={!s.isPublished} />
            {!!s.statusImageUrl && <Img src={s.statusImageUrl} width={72} fit="contain" style={styles.stamp} />}
          </ScrollView>
        ) : s.isFailed ? (
          <NotLoaded what="征婚卡" retry={s.load} look={{ ink: colors.ink, soft: colors.muted }} style={styles.whole} />
        ) : (
          s.isKnown && <Nothing isOwn={s.isOwn} />
        )}
      </View>
      {s.isOwn && s.isKnown && (
        <JhButton text={s.bottomTitle} onPressed={s.canPublish ? s.publish : undefined} style={styles.publish} />
      )}
    </Gradient>
  );
}

const Nothing = ({ isOwn }: { isOwn: boolean }) => (
  <View style={[styles.whole, styles.nothing]}>
    <Img src="images/blind_empty.png" width={176} height={176} />
    <Txt size={16} color={colors.muted}>
      {isOwn ? '你还没有征婚卡' : 'Ta还没有征婚卡'}
    </Txt>
  </View>
);

function BlindDateDeleteCard() {
  const route = useRoute();
  return (
    <Panel>
      <Txt size={14} color={colors.faint} style={styles.caption}>
        删除我的征婚卡
      </Txt>
      <Tap guard role="button" onPress={() => route.close(true)} style={styles.row}>
        <Txt size={16} color={colors.danger}>
          删除
        </Txt>
      </Tap>
      <View style={styles.band} />
      <Tap guard role="button" onPress={() => route.close()} style={styles.row}>
        <Txt size={16} color={colors.ink}>
          取消
        </Txt>
      </Tap>
    </Panel>
  );
}

const styles = {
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
    caption: { lineHeight: 44, textAlign: 'center', borderBottomWidth: 0.5, borderColor: colors.line },
    row: { height: 56, alignItems: 'center', justifyContent: 'center' },
    band: { height: 8, backgroundColor: colors.ground },
  }),
  ...StyleSheet.create({
    page: { flex: 1, paddingBottom: Math.max(screen.bottom, w(14)) },
    whole: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  }),
};
