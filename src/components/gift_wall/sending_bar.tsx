import { useEffect } from 'react';
import { View } from 'react-native';
import { useController } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showChargeDialog } from '#/components/dialog/charge_prompts';
import { BalanceController, payAdapter } from '#/control/wallet/pay_adapter';
import { Balance } from '#/model/wallet';
import type { GiftWrapState } from './gift_wrap_state';
import { night, pills } from './night';

const nothing = new Obs(new Balance());

/** What the user has to spend, and how he gets more. */
export function PanelBar(_props: { panel: GiftWrapState }) {
  const { diamond } = useObs(useController(BalanceController)?.balance ?? nothing);
  useEffect(() => void payAdapter.getMyBalance(), []);
  return (
    <View style={s.bar}>
      <Img src="images/diamond.png" width={22} height={22} style={s.clear} />
      <Txt size={14} weight={700} color={night.ink} style={s.balance}>
        {diamond.num}
      </Txt>
      <Tap guard role="button" onPress={() => showChargeDialog()} style={pills.pill}>
        <Txt size={13} color={night.ink}>
          {'充值 >'}
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  bar: { height: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  balance: { flex: 1, marginLeft: 6 },
  clear: { backgroundColor: 'transparent' },
});
