import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { showChargeDialog, showExchange } from '#/components/dialog/charge_prompts';
import { offerFirstCharge } from '#/components/recharge/first_charge_page';
import { useBalance } from '#/components/recharge/use_balance';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { drawings } from '#/control/room/give_drawing';
import { payAdapter } from '#/control/wallet/pay_adapter';
import { userCharge } from '#/control/wallet/user_charge';
import type { SendScrawlGiftController } from './drawing';
import type { GiftWrapState } from './gift_wrap_state';
import { night, pills } from './night';

/** What the user has to spend, and how he gets more. */
export function PanelBar({ panel }: { panel: GiftWrapState }) {
  const { sending, room, drawing } = panel;
  const { diamond } = useBalance();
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
      <Txt size={14} weight={700} color={night.ink} style={[s.balance, !drawing && s.rest]}>
        {diamond.num}
      </Txt>
      <Recharge
        onPress={() => {
          showChargeDialog();
          sending.endCombo();
        }}
      />
      {!isProfitHidden() && (
        <Tap
          guard
          role="button"
          hitSlop={8}
          onPress={() => {
            showExchange();
            sending.endCombo();
          }}
          style={[pills.pill, s.exchange]}
        >
          <Txt size={13} color={night.ink}>
            {'兑换 >'}
          </Txt>
        </Tap>
      )}
      {drawing && <SendDrawing drawing={drawing} onPress={() => sending.sendScrawlGift()} />}
    </View>
  );
}

function SendDrawing({ drawing, onPress }: { drawing: SendScrawlGiftController; onPress: () => void }) {
  useRedraw(drawing);
  const { scrawlList, isPlayingTemplate } = drawing;
  const isReady = scrawlList.length >= DorvZTConfigManager.instance.scrawlGiftMinCount && !isPlayingTemplate;
  return (
    <Tap sinks role="button" onPress={onPress} hitSlop={8} style={[s.send, isReady && s.ready]}>
      <ActWords act={drawings} color={colors.accent}>
        <Txt size={14} weight={600} color={isReady ? colors.accent : FADED}>
          发送
        </Txt>
      </ActWords>
    </Tap>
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

const FADED = 'rgba(255, 255, 255, 0.32)';

const s = sheet({
  send: {
    width: 73,
    height: 30,
    marginLeft: 'auto',
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: FADED,
  },
  ready: { backgroundColor: night.ink },
  bar: { height: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  balance: { marginLeft: 6, marginRight: 12 },
  rest: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
  exchange: { marginLeft: 8 },
  rebate: { width: 90, height: 30, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute', width: 90, height: 30 },
});
