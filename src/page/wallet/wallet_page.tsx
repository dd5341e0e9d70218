import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { MarqueeContinuous } from '#/components/marquee_continuous';
import { SoftLight } from '#/components/soft_light';
import { Dadavav } from '#/model/dadavav';
import { EarningsCard, RedBagCard } from './money_cards';
import { WalletState } from './wallet_state';

/** The user's money: from earnings, and from activities. */
export default function WalletPage({ isPromoteUser = false }: { isPromoteUser?: boolean }) {
  const state = useModel(() => new WalletState(isPromoteUser));
  return (
    <View style={s.page}>
      <SoftLight />
      <CommonHeaderWidget title="钱包" action={<Bills />} />
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[s.content, { paddingBottom: screen.bottom + w(24) }]}
      >
        {Dadavav.instance.isMatchmaker() && <Notice />}
        <EarningsCard state={state} />
        <RedBagCard state={state} />
      </ScrollView>
    </View>
  );
}

const Bills = () => (
  <Tap guard role="button" onPress={() => nav.push('/money_record', { showType: 'billRecord' })} style={s.bills}>
    <Txt size={14} color={colors.muted}>
      账单明细
    </Txt>
  </Tap>
);

const Notice = () => (
  <View style={s.notice}>
    <MarqueeContinuous>
      <Txt size={12} color={colors.bronze}>
        {
          '  若申请提现后您的账号出现封禁、封号、注销等异常情况时，您申请提现中的收益将退回至您的钱包中，可至账单明细中查看。'
        }
      </Txt>
    </MarqueeContinuous>
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  bills: { width: 60, height: 44, marginRight: 12, justifyContent: 'center' },
  content: { paddingTop: 6, paddingHorizontal: 14, gap: 14 },
  notice: { height: 30, borderRadius: 15, overflow: 'hidden', justifyContent: 'center', backgroundColor: colors.cream },
});
