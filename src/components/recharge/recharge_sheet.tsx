import { ScrollView, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useController, useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { Obs, useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { night, pills } from '#/components/gift_wall/night';
import { followHouseLink } from '#/control/links/follow';
import { buyDiamonds } from '#/control/wallet/buy_diamonds';
import { BalanceController } from '#/control/wallet/pay_adapter';
import type { BannerModel } from '#/model/entrance';
import type { ChargeItem } from '#/model/payment';
import { Balance } from '#/model/wallet';
import { hostPlatform } from '#/platform/host';
import { PayMethods } from './pay_methods';
import { RechargeState } from './recharge_state';

/** Sells diamonds over any page. */
export function LiveRoomGetDiamondModal({ preExpectChargeGetDiamond = 0 }) {
  const route = useRoute();
  const state = useModel(() => new RechargeState(preExpectChargeGetDiamond, () => route.close()));
  return (
    <View>
      {state.showsBanners && <Banners banners={state.banners} onClose={() => route.close()} />}
      <Gradient
        role="dialog"
        aria-label="购买钻石"
        direction="down"
        colors={night.ground}
        style={[s.panel, { paddingBottom: screen.bottom + w(14) }]}
      >
        <Title />
        <Items state={state} />
        {hostPlatform() !== 'ios' && <PayMethods state={state} />}
        <Tap
          sinks
          role="button"
          disabled={!state.chosen}
          onPress={() => state.confirmRecharge()}
          style={!state.chosen && s.off}
        >
          <Gradient colors={[colors.accentSoft, colors.accent]} style={s.confirm}>
            <ActWords act={buyDiamonds}>
              <Txt size={16} weight={600} color={night.ink}>
                确认充值
              </Txt>
            </ActWords>
          </Gradient>
        </Tap>
      </Gradient>
    </View>
  );
}

const nothing = new Obs(new Balance());

function Title() {
  const { diamond } = useObs(useController(BalanceController)?.balance ?? nothing);
  return (
    <View style={s.title}>
      <Txt size={17} weight={600} color={night.ink} style={s.rest}>
        购买钻石
      </Txt>
      <Txt size={13} color={night.soft}>
        余额:
      </Txt>
      <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
      <Txt size={16} weight={700} color={night.ink}>
        {diamond.num}
      </Txt>
    </View>
  );
}

/** What can be bought, or why there is nothing. */
function Items({ state }: { state: RechargeState }) {
  if (state.phase === 'failed')
    return (
      <View style={[s.items, s.nothing]}>
        <Txt size={13} color={night.soft}>
          充值项没有加载出来
        </Txt>
        <Tap guard role="button" onPress={() => state.load()} style={pills.pill}>
          <Txt size={13} color={night.ink}>
            重试
          </Txt>
        </Tap>
      </View>
    );
  return (
    <ScrollView style={s.items} contentContainerStyle={s.grid} showsVerticalScrollIndicator={false}>
      {state.phase === 'loading'
        ? ['a', 'b', 'c', 'd', 'e', 'f'].map((place) => <View key={place} style={[s.item, s.waiting]} />)
        : state.items.map((item) => (
            <Item key={item.id} item={item} isChosen={item === state.chosen} onPress={() => state.choose(item)} />
          ))}
    </ScrollView>
  );
}

function Item({ item, isChosen, onPress }: { item: ChargeItem; isChosen: boolean; onPress: () => void }) {
  const { num, price, title, type } = item;
  return (
    <Tap
      role="radio"
      aria-checked={isChosen}
      aria-label={`${num}钻石 ${price}元`}
      onPress={onPress}
      style={[s.item, title !== '' && s.tagged, isChosen && s.chosen]}
    >
      <View style={s.amount}>
        <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
        <Txt size={18} weight={700} color={isChosen ? colors.accentSoft : night.ink}>
          {num}
        </Txt>
      </View>
      <Txt size={12} color={isChosen ? colors.accentSoft : night.soft}>
        {price}元
      </Txt>
      {title !== '' && (
        <View style={[s.tag, type === FIRST && s.first]}>
          <Txt size={10} weight={500} color={night.ink} lines={1}>
            {title}
          </Txt>
        </View>
      )}
    </Tap>
  );
}

const FIRST = 1;

/** Beside them one still closes the sheet. */
const Banners = ({ banners, onClose }: { banners: readonly BannerModel[]; onClose: () => void }) => (
  <Tap aria-label="关闭" onPress={onClose} style={s.strip}>
    <Carousel loop dots everyMs={4000} style={s.banner}>
      {banners.map((banner) => (
        <Tap key={banner.picUrl} guard role="button" aria-label={banner.title} onPress={() => open(banner)}>
          <Img src={banner.picUrl} width={115} height={55} radius={12} />
        </Tap>
      ))}
    </Carousel>
  </Tap>
);

function open({ jumpUrl, title }: BannerModel) {
  if (!jumpUrl.trim()) return;
  maidianApi.upload('banner_click', 'click', { scene: 'first', name: title });
  followHouseLink(jumpUrl);
}

const s = sheet({
  panel: { borderTopLeftRadius: 18, borderTopRightRadius: 18, paddingHorizontal: 14, overflow: 'hidden' },
  rest: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
  title: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 4 },
  items: { height: 252, flexGrow: 0 },
  nothing: { alignItems: 'center', justifyContent: 'center', gap: 12 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 9 },
  item: {
    width: 109.6,
    height: 78,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: night.line,
    backgroundColor: night.tile,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    overflow: 'hidden',
  },
  tagged: { paddingTop: 14 },
  waiting: { borderColor: 'transparent' },
  chosen: { borderColor: colors.accent, backgroundColor: 'rgba(255, 63, 116, 0.14)' },
  amount: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  tag: {
    position: 'absolute',
    left: 0,
    top: 0,
    maxWidth: 100,
    height: 17,
    paddingHorizontal: 7,
    borderBottomRightRadius: 9,
    backgroundColor: colors.accent,
    justifyContent: 'center',
  },
  first: { right: 0, maxWidth: 110, borderBottomRightRadius: 0, backgroundColor: '#ff8a3d', alignItems: 'center' },
  off: { opacity: 0.4 },
  confirm: { marginTop: 14, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  strip: { height: 65, alignItems: 'flex-end', justifyContent: 'flex-end', paddingRight: 10.5, paddingBottom: 10 },
  banner: { width: 115, height: 55 },
});
