import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { FormScroll } from '#/base/views/form_scroll';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { showWithdrawalRules } from '../rules';
import type { Condition, RedBagState } from './red_bag_state';
import { WalletTopCard } from './top_card';

const LOOKS = {
  coin: { title: '收益红包', button: '提现到支付宝', kind: 'aliPay' },
  gold: { title: '活动红包', button: '提现到微信零钱', kind: 'weChat' },
} as const;

/** The page of a wallet that pays out. `children`: the choice of the amount. */
export function RedBagPage({ state, children }: { state: RedBagState; children: ReactNode }) {
  useRedraw(state);
  const keyboard = useKeyboardHeight();
  const { title, button, kind } = LOOKS[state.from];
  return (
    <View style={s.page}>
      <CommonHeaderWidget title={title} action={<Rules state={state} />} />
      <FormScroll
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[s.content, { paddingBottom: keyboard + screen.bottom + w(30) }]}
      >
        {state.balance || !state.hasFailed ? (
          <WalletTopCard from={state.from} balance={state.balance} />
        ) : (
          <NotLoaded what="余额" retry={state.load} style={s.missing} />
        )}
        <View style={s.card}>
          {state.conditions.map((condition, i) => (
            <ConditionRow key={condition.title} condition={condition} isFirst={i === 0} />
          ))}
        </View>
        <View style={[s.card, s.amount]}>{children}</View>
        <JhButton
          guard
          text={button}
          kind={kind}
          act={state.withdrawal}
          onPressed={() => void state.withdrawal.run()}
          style={s.button}
        />
        <View style={s.agreement}>
          <Txt size={12} color={colors.faint}>
            已阅读并同意
          </Txt>
          <Tap guard role="link" hitSlop={12} onPress={() => nav.push('/withdraw_protocol')}>
            <Txt size={12} color={colors.accent}>
              《用户提现协议》
            </Txt>
          </Tap>
        </View>
      </FormScroll>
    </View>
  );
}

const Rules = ({ state }: { state: RedBagState }) => (
  <Tap guard role="button" onPress={() => void showWithdrawalRules(state.from)} style={s.rules}>
    <Txt size={14} color={colors.muted}>
      提现规则
    </Txt>
  </Tap>
);

function ConditionRow({ condition, isFirst }: { condition: Condition; isFirst: boolean }) {
  const { title, icon, isMet, status, owner, seen, meet } = condition;
  const [isSeen, see] = seen;
  const press = () => {
    see();
    void meet();
  };
  return (
    <Tap guard role="button" disabled={isMet} aria-label={title} onPress={press} style={[s.row, !isFirst && s.parted]}>
      <Img src={icon} width={28} height={28} style={s.clear} />
      <Txt size={16} color={colors.ink} style={s.rest}>
        {title}
      </Txt>
      {isMet && owner !== undefined ? (
        <View style={s.account}>
          <Txt size={12} color={colors.faint} lines={1}>
            {owner}
          </Txt>
          <Txt size={14} color={colors.ink} lines={1}>
            {status}
          </Txt>
        </View>
      ) : (
        <>
          {!isMet && status && !isSeen() && <View style={s.dot} />}
          <Txt size={14} color={isMet ? colors.good : colors.accent}>
            {status}
          </Txt>
          {!isMet && <Icon name="caret-right-bold" size={13} color={colors.faint} />}
        </>
      )}
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  rules: { width: 60, height: 44, marginRight: 12, justifyContent: 'center' },
  content: { paddingTop: 6, paddingHorizontal: 14, gap: 14 },
  missing: { height: 132, borderRadius: 20, backgroundColor: colors.card },
  card: { borderRadius: 16, paddingHorizontal: 16, backgroundColor: colors.card },
  amount: { paddingVertical: 16 },
  row: { height: 58, flexDirection: 'row', alignItems: 'center', gap: 10 },
  parted: { borderTopWidth: 0.5, borderColor: colors.line },
  rest: { flex: 1 },
  account: { maxWidth: 150, alignItems: 'flex-end', gap: 2 },
  dot: { width: 7, height: 7, marginRight: -4, borderRadius: 3.5, backgroundColor: colors.accent },
  clear: { backgroundColor: 'transparent' },
  button: { marginTop: 10 },
  agreement: { flexDirection: 'row', justifyContent: 'center' },
});
