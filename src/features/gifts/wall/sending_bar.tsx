/*
 * Lays out the balance, the recharge button and, while there is a drawing, the button that sends
 * it. Whatever leads away from the gifts ends the running series through sending.endCombo():
 * recharging, exchanging, or another page on top. PanelBar doesn't subscribe to the panel, so a
 * drawing appears or goes when the parent redraws; the two buttons watch their own controllers.
 */
import { useEffect } from 'react';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { night, pills } from '#/components/panel_look';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { offerFirstChargeInRoom } from '#/features/wallet/recharge/first_charge_page';
import { userCharge } from '#/features/wallet/user_charge';
import { giftBags } from '../bag/new_user_introduce_manager';
import { payingForDrawing } from '../give_drawing';
import { BalanceBar } from './balance_bar';
import type { SendScrawlGiftController } from './drawing';
import type { GiftWrapState } from './gift_wrap_state';

/** The foot of the panel in a room. */
export function PanelBar({ panel }: { panel: GiftWrapState }) {
  const { sending, room, drawing } = panel;
  const shown = useShown();
  // React takes what offerFirstChargeInRoom returns as the cleanup of this effect, so it has to be
  // a function or undefined.
  useEffect(() => offerFirstChargeInRoom(room.roomInfo.roomType), [room]);
  useEffect(() => {
    if (!shown) sending.endCombo(); // another page lies over the room
  }, [shown, sending]);
  const recharge = () => {
    // The gift bag waits until the charge dialog's promise has resolved. The series doesn't wait:
    // endCombo() below runs right away.
    void showChargeDialog().then(() => giftBags().showNewUserIntroduceGiftBag('firstOpenChargePage'));
    sending.endCombo();
  };
  return (
    <BalanceBar recharge={<Recharge onPress={recharge} />} onExchange={() => sending.endCombo()}>
      {drawing && <SendDrawing drawing={drawing} onPress={() => sending.sendScrawlGift()} />}
    </BalanceBar>
  );
}

function SendDrawing({ drawing, onPress }: { drawing: SendScrawlGiftController; onPress: () => void }) {
  useRedraw(drawing);
  // Only changes the look. With a minimum of 10, a drawing of 9 leaves the button pale but it can
  // still be pressed, and sendScrawlGift then names the minimum in a toast.
  const isReady = drawing.scrawlList.length >= DorvZTConfigManager.instance.scrawlGiftMinCount;
  return (
    <Tap sinks guard role="button" onPress={onPress} hitSlop={8} style={[s.send, isReady && s.ready]}>
      <ActWords act={payingForDrawing} color={colors.accent}>
        <Txt size={14} weight={600} color={isReady ? colors.accent : colors.pale}>
          发送
        </Txt>
      </ActWords>
    </Tap>
  );
}

function Recharge({ onPress }: { onPress: () => void }) {
  useRedraw(userCharge);
  const { isFirstCharge } = userCharge;
  // The first charge goes before the rebate: a user who has yet to charge sees the plain pill with
  // its own words, even while the rebate is switched on.
  const givesBack = !isFirstCharge && DorvZTConfigManager.instance.isRechargeBackDiamond;
  return (
    <Tap guard role="button" onPress={onPress} style={givesBack ? s.rebate : pills.pill}>
      {givesBack && <Svga src="images/recharge_back_diamond.svga" style={s.ground} />}
      <Txt size={14} weight={givesBack ? 600 : 400} color={night.ink}>
        {isFirstCharge ? '首充有礼 >' : givesBack ? '充值返钻 >' : '充值 >'}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  send: {
    width: 73,
    height: 30,
    marginLeft: 'auto',
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  ready: { backgroundColor: night.ink },
  rebate: { width: 90, height: 30, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute', width: 90, height: 30 },
});
