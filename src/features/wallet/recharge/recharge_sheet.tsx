import { ScrollView, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { night } from '#/components/panel_look';
import type { BannerModel } from '#/model/entrance';
import { hostPlatform } from '#/platform/host';
import { ChargeItems } from './charge_items';
import { ConfirmRecharge } from './confirm_recharge';
import { PayMethods } from './pay_methods';
import { RechargeState } from './recharge_state';
import { shopLooks } from './shop_look';
import { useBalance } from './use_balance';

/** Sells diamonds in a sheet over any page. */
export function LiveRoomGetDiamondModal({ preExpectChargeGetDiamond = 0 }) {
  const route = useRoute();
  const state = useModel(
    () => new RechargeState({ expected: preExpectChargeGetDiamond, pos: 'live', onOrdered: () => nav.remove(route) }),
  );
  return (
    <View>
      {state.showsBanners && <Banners state={state} onClose={() => route.close()} />}
      <Gradient
        role="dialog"
        aria-label="购买钻石"
        direction="down"
        colors={night.ground}
        style={[s.panel, { paddingBottom: screen.bottom + w(14) }]}
      >
        <Title />
        <ScrollView style={s.items} showsVerticalScrollIndicator={false}>
          <ChargeItems state={state} look={look} />
        </ScrollView>
        {hostPlatform() !== 'ios' && <PayMethods state={state} look={look} />}
        <ConfirmRecharge state={state} />
      </Gradient>
    </View>
  );
}

const look = shopLooks.night;

function Title() {
  const { diamond } = useBalance();
  return (
    <View style={s.title}>
      <Txt size={18} weight={600} color={night.ink} style={s.rest}>
        购买钻石
      </Txt>
      <Txt size={14} color={night.soft}>
        余额:
      </Txt>
      <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
      <Txt size={16} weight={700} color={night.ink}>
        {diamond?.num ?? '…'}
      </Txt>
    </View>
  );
}

/** A tap beside the banners closes the sheet. */
const Banners = ({ state, onClose }: { state: RechargeState; onClose: () => void }) => (
  <Tap aria-label="关闭" onPress={onClose} style={s.strip}>
    <Carousel loop dots everyMs={4000} style={s.banner}>
      {state.banners.map((banner) => (
        <Tap key={banner.picUrl} guard role="button" aria-label={banner.title} onPress={() => open(banner, state)}>
          <Img src={banner.picUrl} width={115} height={55} radius={12} />
        </Tap>
      ))}
    </Carousel>
  </Tap>
);

function open({ jumpUrl, title }: BannerModel, state: RechargeState) {
  if (!jumpUrl.trim()) return;
  maidianApi.upload('banner_click', 'click', { scene: 'first', name: title });
  emiter.emit('open_web_panel', { url: jumpUrl, height: 600, closed: () => void state.findLottery() });
}

const s = sheet({
  panel: { borderTopLeftRadius: 20, borderTopRightRadius: 20, paddingHorizontal: 14, overflow: 'hidden' },
  rest: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
  title: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 4 },
  items: { height: 252, flexGrow: 0 },
  strip: { height: 65, alignItems: 'flex-end', justifyContent: 'flex-end', paddingRight: 10.5, paddingBottom: 10 },
  banner: { width: 115, height: 55 },
});
