import { View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { nav, type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Curtain } from '#/components/curtain';
import { Words } from '#/components/dialog/card';
import { IconCard, PURSE } from '#/components/dialog/icon_card';
import { untilTold } from '#/control/until_told';
import { payAdapter, whenCredited } from '#/features/wallet/pay_adapter';
import type { RoomInfo } from '#/model/room';

/** With more diamonds than this, the page closes by itself. */
const ENOUGH = 20;

/** Closes the page as soon as the user has paid. */
class Payments extends Controller {
  constructor(readonly page: Route) {
    super();
  }

  override onInit() {
    this.listen('morva_pay_callback', () => whenCredited(this, () => this.#look()));
  }

  async #look() {
    const balance = await untilTold(this, () => payAdapter.getMyBalance());
    if (balance && balance.diamond.num > ENOUGH) nav.remove(this.page);
  }
}

/** The minutes of a guest on the mic of a private room have run out. */
export default function PrivateJoinLiveTimeup({ roomInfo }: { roomInfo: RoomInfo }) {
  const route = useRoute();
  useModel(() => new Payments(route));
  return (
    <Curtain portrait={roomInfo.creator?.portrait}>
      <View style={s.page}>
        <View style={s.card}>
          <IconCard {...PURSE} title="余额不足" onPress={() => nav.replace(route, '/personal/diamond')}>
            <Words size={14} color={colors.faint}>
              {COME_BACK}
            </Words>
          </IconCard>
        </View>
      </View>
    </Curtain>
  );
}

const COME_BACK = '相亲对象可能还在直播间等你哦! 马上充值返回专属相亲吧～';
const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { width: 290, borderRadius: 16, backgroundColor: colors.card },
});
