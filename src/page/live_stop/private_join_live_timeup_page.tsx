import { View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseCorner } from '#/components/close_corner';
import { Curtain } from '#/components/curtain';
import { Words } from '#/components/dialog/card';
import { replaceByRecharge } from '#/components/dialog/charge_prompts';
import { HOME } from '#/control/room/room_pages';
import { CREDITED, payAdapter } from '#/control/wallet/pay_adapter';
import type { RoomInfo } from '#/model/room';

/** Diamonds with which nobody needs this page any more. */
const ENOUGH = 20;

/** Leads home as soon as the user has paid. */
class Payments extends Controller {
  override onInit() {
    this.listen('morva_pay_callback', () => this.after(CREDITED, () => void this.#look()));
  }

  async #look() {
    const balance = await this.whileOpen(payAdapter.getMyBalance());
    if ((balance?.diamond.num ?? 0) > ENOUGH) nav.popUntil(HOME);
  }
}

/** The minutes of a guest on the mic of a private room have run out. */
export default function PrivateJoinLiveTimeup({ roomInfo }: { roomInfo: RoomInfo }) {
  useModel(() => new Payments());
  return (
    <Curtain portrait={roomInfo.creator?.portrait}>
      <View style={s.page}>
        <View style={s.card}>
          <Gradient colors={['#ffb26b', '#ff7a45']} direction="diagonal" style={s.picture}>
            <Icon name="wallet-fill" size={40} color="#ffffff" />
          </Gradient>
          <Txt size={18} weight={600} color={colors.ink}>
            余额不足
          </Txt>
          <Words size={14} color={colors.faint} style={s.words}>
            {COME_BACK}
          </Words>
          <Tap sinks guard role="button" onPress={replaceByRecharge} style={s.button}>
            <Txt size={17} weight={600} color="#ffffff">
              去充值
            </Txt>
          </Tap>
          <CloseCorner />
        </View>
      </View>
    </Curtain>
  );
}

const COME_BACK = '相亲对象可能还在直播间等你哦! 马上充值返回专属相亲吧～';
const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    width: 290,
    paddingTop: 30,
    paddingBottom: 28,
    borderRadius: 16,
    alignItems: 'center',
    backgroundColor: colors.paper,
  },
  picture: {
    width: 80,
    height: 80,
    borderRadius: 40,
    marginBottom: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { marginTop: 10, marginHorizontal: 38 },
  button: {
    width: 180,
    height: 44,
    marginTop: 28,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
