import { type ReactNode, useContext, useEffect } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PanelLook, pills } from '#/components/panel_look';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { showExchange } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { useBalance } from '#/features/wallet/recharge/use_balance';

interface BalanceBarProps {
  /** The button that sells diamonds. */
  recharge: ReactNode;
  onExchange?: () => void;
  children?: ReactNode;
}

/** The user's diamonds, and the ways to get more. */
export function BalanceBar({ recharge, onExchange, children }: BalanceBarProps) {
  const { diamond } = useBalance();
  const { ink } = useContext(PanelLook);
  useEffect(() => void payAdapter.getMyBalance(), []);
  return (
    <View style={s.bar}>
      <Img src="images/diamond.png" width={22} height={22} style={s.clear} />
      <Txt size={14} weight={700} color={ink} style={[s.balance, !children && s.rest]}>
        {diamond?.num ?? '…'}
      </Txt>
      {recharge}
      {!isProfitHidden() && (
        <Pill
          words="兑换 >"
          style={s.exchange}
          onPress={() => {
            void showExchange();
            onExchange?.();
          }}
        />
      )}
      {children}
    </View>
  );
}

interface PillProps {
  words: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function Pill({ words, onPress, style }: PillProps) {
  const { ink, edge } = useContext(PanelLook);
  return (
    <Tap guard role="button" hitSlop={8} onPress={onPress} style={[pills.pill, { borderColor: edge }, style]}>
      <Txt size={14} color={ink}>
        {words}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  bar: { height: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  balance: { marginLeft: 6, marginRight: 12 },
  rest: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
  exchange: { marginLeft: 8 },
});
