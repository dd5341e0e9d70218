import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { useBalance } from '#/features/wallet/recharge/use_balance';
import { yuan } from '#/model/yuan';
import { isWomanWithoutRole } from './me';
import { showWithdrawalRules } from './rules';
import type { WalletState } from './wallet_state';

/** Milliseconds for which the hint stays. */
const HINT = 5000;

/** The wallet of earnings, from gifts and rooms. */
export function EarningsCard({ state }: { state: WalletState }) {
  const { coin } = useBalance();
  const { companyLimit, perCashNum } = state.limits ?? {};
  const [isLimited] = useState(isWomanWithoutRole);
  const [hasHint, setHint] = useState(false);
  useEffect(() => {
    if (!hasHint) return;
    const timer = setTimeout(() => setHint(false), HINT);
    return () => clearTimeout(timer);
  }, [hasHint]);

  return (
    <View style={[s.card, s.high]}>
      <Img src="images/balance_top_bg.png" width={347} height={242} style={s.ground} />
      {!isLimited && <Img src="images/balance_top_bag.png" width={104} height={92} style={s.bag} />}
      <View style={s.amounts}>
        <Amount title={isLimited ? '钱包余额' : '可提现（元）'} units={coin?.num} rules="coin" isSmall={isLimited}>
          <Coins num={coin?.num} />
        </Amount>
        {isLimited && <Amount title="可提现金额" units={companyLimit} isSmall onAsk={() => setHint(!hasHint)} />}
      </View>
      <Buttons from="coin" state={state} />
      <View style={s.facts}>
        <Txt size={14} color={colors.white} weight={coin?.coldNum ? 600 : 400}>
          处理中：{yuan(coin?.coldNum, 0)}元
        </Txt>
        <View style={s.line} />
        <Txt size={14} color={colors.white}>
          累计提现：{yuan(coin?.withdralNum, 0)}元
        </Txt>
      </View>
      <Txt size={12} color={colors.pale} style={s.rate}>
        {'当前金币兑换汇率  25金币=1元'}
      </Txt>
      {hasHint && (
        <Tap role="status" onPress={() => setHint(false)} style={s.hint}>
          <View style={s.pointer} />
          <Txt size={12} color={colors.white} style={s.hintWords}>
            可提现金额为你在viva的收益,每日可提现一次,一次{perCashNum ?? '…'}元
          </Txt>
        </Tap>
      )}
    </View>
  );
}

/** The wallet of activity money. */
export function RedBagCard({ state }: { state: WalletState }) {
  const { gold } = useBalance();
  return (
    <View style={s.card}>
      <Img src="images/personal_red_bag_cash.png" width={347} height={186} style={s.ground} />
      <View style={s.amounts}>
        <Amount title="现金红包（元）" units={gold?.num} rules="gold">
          <Coins num={gold?.num} />
        </Amount>
      </View>
      <Buttons from="gold" state={state} />
    </View>
  );
}

interface AmountProps {
  title: string;
  /** As the server counts money: `yuan` makes yuan of them. */
  units?: number;
  /** The question mark shows the withdrawal rules of this wallet. */
  rules?: ChangeType;
  onAsk?: () => void;
  isSmall?: boolean;
  children?: ReactNode;
}

const Amount = ({ title, units, rules, onAsk, isSmall, children }: AmountProps) => (
  <View style={s.amount}>
    <Tap
      guard
      role="button"
      aria-label={rules ? `${title}提现规则` : `${title}说明`}
      onPress={onAsk ?? (() => rules && void showWithdrawalRules(rules))}
      style={s.title}
    >
      <Txt size={14} weight={500} color={colors.white}>
        {title}
      </Txt>
      <Img src="images/personal_money_question.png" width={15} height={15} style={s.clear} />
    </Tap>
    <Txt
      size={isSmall ? 30 : 40}
      color={colors.white}
      lines={1}
      adjustsFontSizeToFit
      style={[s.number, isSmall && s.smaller]}
    >
      {yuan(units)}
    </Txt>
    {children}
  </View>
);

const Coins = ({ num }: { num?: number }) => (
  <View style={s.coins}>
    <Img src="images/coin_show_tip.png" width={13} height={13} style={s.clear} />
    <Txt size={12} color={colors.white}>
      当前金币{num === undefined ? '…' : Math.max(0, num)}
    </Txt>
  </View>
);

const Buttons = ({ from, state }: { from: ChangeType; state: WalletState }) => (
  <View style={s.buttons}>
    <Tap guard sinks role="button" onPress={() => void state.exchange(from)} style={[s.button, s.quiet]}>
      <Txt size={16} weight={500} color={colors.white}>
        兑换钻石
      </Txt>
    </Tap>
    <Tap guard sinks role="button" onPress={() => state.withdraw(from)} style={[s.button, s.loud]}>
      <ActWords act={state.open} to={from} color={colors.accent}>
        <Txt size={16} weight={600} color={colors.accent}>
          提现
        </Txt>
      </ActWords>
    </Tap>
  </View>
);

const s = sheet({
  // The colours of the pictures, so that the white text can be read before they have loaded.
  card: {
    height: 186,
    paddingTop: 12,
    paddingHorizontal: 20,
    borderRadius: 20,
    backgroundColor: colors.amber,
    boxShadow: shadows.float,
  },
  high: { height: 242, backgroundColor: colors.accent },
  ground: { position: 'absolute', top: 0, left: 0, backgroundColor: 'transparent' },
  bag: { position: 'absolute', top: 14, right: 14, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  amounts: { flexDirection: 'row', gap: 14 },
  amount: { flex: 1, alignItems: 'flex-start' },
  title: { height: 32, flexDirection: 'row', alignItems: 'center', gap: 5 },
  number: { maxWidth: 208, lineHeight: 46, fontFamily: numerals },
  smaller: { maxWidth: 146, lineHeight: 38 },
  coins: {
    height: 20,
    marginTop: 2,
    paddingLeft: 4,
    paddingRight: 8,
    borderRadius: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.glass,
  },
  buttons: { marginTop: 16, flexDirection: 'row', gap: 12 },
  button: { flex: 1, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  quiet: { borderWidth: 0.8, borderColor: colors.pale, backgroundColor: colors.glass },
  loud: { backgroundColor: colors.white },
  facts: { marginTop: 14, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 14 },
  line: { width: 0.8, height: 12, backgroundColor: colors.dim },
  rate: { marginTop: 6, textAlign: 'center' },
  hint: {
    position: 'absolute',
    top: 90,
    right: 14,
    width: 214,
    paddingVertical: 9,
    paddingHorizontal: 12,
    borderRadius: 12,
    backgroundColor: colors.dusk,
  },
  pointer: {
    position: 'absolute',
    top: -4,
    left: 104,
    width: 10,
    height: 10,
    borderRadius: 2,
    transform: [{ rotate: '45deg' }],
    backgroundColor: colors.dusk,
  },
  hintWords: { lineHeight: 18 },
});
