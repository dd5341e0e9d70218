/*
 * Opens a sheet with the first-payment offer: one picture with two touch areas laid over it, one
 * to pay and one to close. `offerFirstChargeInRoom` decides whether it is shown, using flags
 * shared through `userCharge`. The page asks for the price itself, and both tracking events wait
 * for that answer.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseMark } from '#/components/close_mark';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { click, visit } from '#/control/track/event';
import type { FirstChargeModel } from '#/model/first_charge';
import { hostPlatform } from '#/platform/host';
import { FirstChargeUtil } from '../first_charge_util';
import { userCharge } from '../user_charge';

const trackShow = visit('first_charge_show', (money: string) => ({ position: 'live', money }));
const trackClick = click('first_charge_click', (room_type: string, money: string) => {
  return { room_type, money, position: 'live' };
});

/** Offers a first payment to users who open the gifts, once in each room. With a lottery there is no such offer. */
export function offerFirstChargeInRoom(roomType = '') {
  const { isFirstCharge, mayAutoShowOffer, liveRoomChargeModel: offer } = userCharge;
  if (!isFirstCharge || !mayAutoShowOffer || hostPlatform() === 'ios') return;
  // Cleared before the offer and the lottery are looked at, so the room's one chance is used up
  // even if no sheet opens.
  userCharge.mayAutoShowOffer = false;
  if (offer && DorvZTConfigManager.instance.isShowRechargeLotteryEntrance === 0)
    void showSheet(<FirstChargePage offer={offer} roomType={roomType} />, { full: true });
}

function FirstChargePage({ offer, roomType }: { offer: FirstChargeModel; roomType: string }) {
  const route = useRoute();
  // Kept in state so that all renders share one promise. The effect below depends on it and would
  // otherwise report the view again after a render.
  const [price] = useState(FirstChargeUtil.firstChargeInfo);
  useEffect(() => void price.then(trackShow), [price]);
  // Neither closing nor paying waits for the price; only the tracking of the click does.
  const buy = () => {
    void price.then((money) => trackClick(roomType, money));
    route.close();
    void FirstChargeUtil.firstChargePay();
  };
  // A missing or zero width counts as 375. The height loses its fraction, so 420.8 becomes 420.
  const width = offer.width || 375;
  const height = Math.trunc(offer.high);
  return (
    <View style={[s.page, { width: w(width), height: w(height) }]}>
      <Img src={offer.pic} width={width} style={s.clear} />
      <Tap guard role="button" aria-label="立即领取" onPress={buy} style={s.get} />
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="picture" />
      </Tap>
    </View>
  );
}

/**
 * The pay area is centred for a picture 375 wide: 88.5 + 198 + 88.5 = 375. For another width these
 * numbers have to change too.
 */
const s = sheet({
  page: { alignSelf: 'center', overflow: 'hidden' },
  clear: { backgroundColor: 'transparent' },
  get: { position: 'absolute', left: 88.5, bottom: 20, width: 198, height: 90 },
  close: { position: 'absolute', right: 0, top: 78 },
});
