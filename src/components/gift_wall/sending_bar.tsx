import { useEffect } from 'react';
import { View } from 'react-native';
import { useController, useRedraw } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showChargeDialog } from '#/components/dialog/charge_prompts';
import { offerFirstCharge } from '#/components/recharge/first_charge_page';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { BalanceController, payAdapter } from '#/control/wallet/pay_adapter';
import { userCharge } from '#/control/wallet/user_charge';
import { Balance } from '#/model/wallet';
import type { GiftWrapState } from './gift_wrap_state';
import { night, pills } from './night';

const nothing = new Obs(new Balance());

/** What the user has to spend, and how he gets more. */
export function PanelBar({ panel: { sending, room } }: { panel: GiftWrapState }) {
  const { diamond } = useObs(useController(BalanceController)?.balance ?? nothing);
  const shown = useShown();
  useEffect(() => {
    void payAdapter.getMyBalance();
    offerFirstCharge(room.roomInfo.roomType);
  }, [room]);
  useEffect(() => {
    if (!shown) sending.endCombo(); // another page lies over the room
  }, [shown, sending]);
  return (
    <View style={s.bar}>
      <Img src="images/diamond.png" width={22} height={22} style={s.clear} />
      <Txt size={14} weight={700} color={night.ink} style={s.balance}>
        {diamond.num}
      </Txt>
      <Recharge
        onPress={() => {
          showChargeDialog();
          sending.endCombo();
        }}
      />
    </View>
  );
}

function Recharge({ onPress }: { onPress: () => void }) {
  useRedraw(userCharge);
  const { isFirstCharge } = userCharge;
  const givesBack = !isFirstCharge && DorvZTConfigManager.instance.isRechargeBackDiamond;
  return (
    <Tap guard role="button" onPress={onPress} style={givesBack ? s.rebate : pills.pill}>
      {givesBack && <Svga src="images/recharge_back_diamond.svga" style={s.ground} />}
      <Txt size={13} weight={givesBack ? 600 : 400} color={night.ink}>
        {isFirstCharge ? '首充有礼 >' : givesBack ? '充值返钻 >' : '充值 >'}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  bar: { height: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  balance: { flex: 1, marginLeft: 6 },
  clear: { backgroundColor: 'transparent' },
  rebate: { width: 90, height: 30, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute', width: 90, height: 30 },
});
