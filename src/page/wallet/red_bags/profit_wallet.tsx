import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { yuan } from '#/model/yuan';
import { digits } from '#/utils/common_util';
import { AmountCard } from './amount_card';
import { ProfitState } from './profit_state';
import { RedBagPage } from './red_bag_page';

/** Pays earnings out to Alipay. */
export default function ProfitWallet() {
  const state = useModel(() => new ProfitState());
  return (
    <RedBagPage state={state}>
      <Txt size={14} color={colors.muted}>
        提现金额（税前）
      </Txt>
      {state.isAmountFixed ? (
        <View style={s.fixed}>
          <AmountCard
            amount={String(state.balance?.perCanCashMoney ?? '…')}
            isChosen={state.isChosen}
            onPress={() => state.toggle()}
          />
        </View>
      ) : (
        <View style={s.typed}>
          <Txt size={24} weight={600} color={colors.ink}>
            ¥
          </Txt>
          <Input
            aria-label="提现金额"
            value={state.typed}
            onChangeText={(text) => state.type(text)}
            limit={digits}
            inputMode="numeric"
            size={30}
            style={s.input}
          />
        </View>
      )}
      <Txt size={14} color={colors.faint}>
        可提现金额 {yuan(state.balance && state.available)}元
      </Txt>
    </RedBagPage>
  );
}

const s = sheet({
  fixed: { flexDirection: 'row', marginTop: 14, marginBottom: 14 },
  typed: {
    height: 60,
    marginBottom: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderBottomWidth: 0.5,
    borderColor: colors.off,
  },
  input: { flex: 1, height: 60, fontFamily: numerals },
});
