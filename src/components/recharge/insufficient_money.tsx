import { View } from 'react-native';
import { type Route, showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseCorner } from '#/components/close_corner';
import { Card } from '#/components/dialog/card';

/** The user's diamonds don't last for a minute. `recharge` follows once the card has closed. */
export function showInsufficientMoney(balance: number, recharge: () => void) {
  void showDialog<boolean>((route) => <InsufficientMoneyToast {...{ balance, route }} />).then(
    (isWanted) => isWanted && recharge(),
  );
}

function InsufficientMoneyToast({ balance, route }: { balance: number; route: Route<boolean> }) {
  return (
    <Card width={290} radius={16}>
      <View style={s.card}>
        <Gradient colors={['#ffb26b', '#ff7a45']} direction="diagonal" style={s.picture}>
          <Icon name="wallet-fill" size={40} color="#ffffff" />
        </Gradient>
        <Txt size={18} weight={600} color={colors.ink}>
          余额不足
        </Txt>
        <Txt size={14} color={colors.faint}>
          你的账户余额不满1分钟，请充值
        </Txt>
        <View style={s.balance}>
          <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
          <Txt size={14} color="#fa6400">{`账户余额：${balance}钻`}</Txt>
        </View>
        <Tap sinks guard role="button" onPress={() => route.close(true)} style={s.button}>
          <Txt size={17} weight={600} color="#ffffff">
            去充值
          </Txt>
        </Tap>
        <CloseCorner />
      </View>
    </Card>
  );
}

const s = sheet({
  card: { paddingTop: 30, paddingBottom: 26, alignItems: 'center', gap: 10 },
  picture: {
    width: 80,
    height: 80,
    borderRadius: 40,
    marginBottom: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  balance: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  button: {
    width: 180,
    height: 44,
    marginTop: 12,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  clear: { backgroundColor: 'transparent' },
});
