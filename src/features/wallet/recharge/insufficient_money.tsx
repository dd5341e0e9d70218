import { View } from 'react-native';
import { here, type Route, showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { IconCard, PURSE } from '#/components/dialog/icon_card';
import { showToastWidget } from '#/utils/toast/toast_util';

/**
 * Says that the diamonds don't last for a minute, and offers to `recharge`. A toast says it if the user has opened something
 * else meanwhile.
 */
export function showInsufficientMoney(balance: number, recharge: () => void, isHere = here()) {
  if (!isHere()) return showToastWidget('账户余额不满1分钟，请充值');
  void showDialog<boolean>((route) => <InsufficientMoneyToast {...{ balance, route }} />).then(
    (isWanted) => isWanted && recharge(),
  );
}

const InsufficientMoneyToast = ({ balance, route }: { balance: number; route: Route<boolean> }) => (
  <Card>
    <IconCard {...PURSE} title="余额不足" onPress={() => route.close(true)}>
      <Txt size={14} color={colors.faint}>
        你的账户余额不满1分钟，请充值
      </Txt>
      <View style={s.balance}>
        <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
        <Txt size={14} color={colors.amber}>{`账户余额：${balance}钻`}</Txt>
      </View>
    </IconCard>
  </Card>
);

const s = sheet({
  balance: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  clear: { backgroundColor: 'transparent' },
});
