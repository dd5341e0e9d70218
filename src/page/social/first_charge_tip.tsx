import { useEffect } from 'react';
import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { click, visit } from '#/control/track/event';
import { HOME } from '#/features/room/room_pages';
import { FirstChargeUtil } from '#/features/wallet/first_charge_util';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import type { FirstChargeModel } from '#/model/first_charge';
import { Gender } from '#/model/gender';
import { UserFlag } from '#/model/user_flag';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import {
  getLastTapMsgTabTimes,
  setFirstChargeOffered,
  setLastTapMsgTabTimes,
  wasFirstChargeOffered,
} from '#/utils/prefs/chat';
import { isToday } from '#/utils/time_util';

const about = (money: string) => ({ position: 'message', money });
const trackShow = visit('first_charge_show', about);
const trackClick = click('first_charge_click', about);

/** Offers a first payment to a man on the day of the registration, from the second visit to the tab on, once. */
export async function offerFirstChargeInMessages() {
  const { gender, userFlag = 0, registerTime = '' } = Dadavav.instance.currentLogonUser ?? {};
  if (hostPlatform() === 'ios' || gender !== Gender.male || !(userFlag & UserFlag.newUser)) return;
  await userCharge.judgeUserFirstCharge();
  const { isFirstCharge, socialChargeModel: offer } = userCharge;
  const isFirstDay = isToday(Date.parse(registerTime.replace(' ', 'T')) || 0);
  if (!isFirstCharge || !offer || wasFirstChargeOffered() || !isFirstDay) return;
  const visits = getLastTapMsgTabTimes() + 1;
  setLastTapMsgTabTimes(visits);
  if (visits < 2 || DorvZTConfigManager.instance.isShowRechargeLotteryEntrance !== 0) return;
  const price = await FirstChargeUtil.firstChargeInfo();
  if (nav.current.name !== HOME || PrivacyGlobalManager.instance.getCurrentTabPageName !== 'social') return;
  setFirstChargeOffered();
  void showQuestion(<UserFirstChargeTip offer={offer} price={price} />);
}

function UserFirstChargeTip({ offer, price }: { offer: FirstChargeModel; price: string }) {
  const route = useRoute();
  useEffect(() => trackShow(price), [price]);
  const buy = () => {
    trackClick(price);
    route.close();
    void FirstChargeUtil.firstChargePay();
  };
  const width = offer.width || 300;
  return (
    <View style={s.tip}>
      <View style={{ width: w(width), height: w(Math.trunc(offer.high)) }}>
        <Img src={offer.pic} width={width} style={s.clear} />
        <Tap guard role="button" aria-label="立即领取" onPress={buy} style={s.get} />
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={6} onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={14} color={colors.white} />
      </Tap>
    </View>
  );
}

const s = sheet({
  tip: { alignItems: 'center', gap: 24 },
  clear: { backgroundColor: 'transparent' },
  get: { position: 'absolute', left: 72, bottom: 20, width: 156, height: 90 },
  close: {
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
