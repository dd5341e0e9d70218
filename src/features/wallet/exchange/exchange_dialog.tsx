import { View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { ExchangeCard } from './exchange_card';

/** Turns the money of one wallet into diamonds. */
export const showExchangeFrom = (from: ChangeType) =>
  void showDialog(
    <ExchangeCard from={from} label="账户余额：" event="get_my_balance">
      <View style={s.head}>
        <Img src="images/wallet_exchange.png" width={300} height={95} style={s.ground} />
        <Txt size={18} weight={600} color={colors.white}>
          兑换钻石
        </Txt>
      </View>
    </ExchangeCard>,
    { dim: 0.3 },
  );

const s = sheet({
  head: { height: 95, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute', top: 0, backgroundColor: 'transparent' },
});
