import { useEffect } from 'react';
import { View } from 'react-native';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { useFreeLine } from '#/components/free_lines';
import { JhButton } from '#/components/jh_button';
import {
  trackRoomCompanyInsufficientDiamondChargeClick,
  trackRoomCompanyInsufficientDiamondPopup,
} from '#/control/track/track_calls';
import { sellMinutes } from '#/features/calls/price';
import type { CompanyRoomRechargeController } from '#/features/calls/room/recharge_feature';
import type { RoomLayerProps } from '#/features/room/frame/layers';

/** Tells for how long the user's diamonds last. */
export const RechargeBar = ({ room: { recharge } }: RoomLayerProps) =>
  recharge && <CompanyRoomRechargeWidget recharge={recharge} />;

function CompanyRoomRechargeWidget({ recharge }: { recharge: CompanyRoomRechargeController }) {
  const isShown = useObs(recharge.shouldShowRechargeTips);
  const seconds = useObs(recharge.remainSeconds);
  useFreeLine(isShown);
  useEffect(() => {
    if (isShown) trackRoomCompanyInsufficientDiamondPopup();
  }, [isShown]);
  if (!isShown) return null;
  const buy = () => {
    sellMinutes();
    trackRoomCompanyInsufficientDiamondChargeClick();
  };
  return (
    <View style={s.bar}>
      <Txt size={12} color={colors.white} lines={1} style={s.words}>
        <Txt size={18} weight={700} color={colors.gold} style={s.number}>
          {seconds}
        </Txt>
        {'s  后通话将结束，余额不足'}
      </Txt>
      <JhButton guard="own" text="立即充值 >" size="small" width={85} onPressed={buy} />
    </View>
  );
}

const s = sheet({
  bar: {
    width: 351,
    height: 40,
    paddingLeft: 16,
    paddingRight: 5,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: colors.shade,
  },
  words: { flexShrink: 1 },
  number: { fontVariant: ['tabular-nums'] },
});
