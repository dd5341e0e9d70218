import { ScrollView, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { nav, type PlainPage, toPage } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { MarqueeContinuous } from '#/components/marquee_continuous';
import { SoftLight } from '#/components/soft_light';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { ChargeItems } from '#/features/wallet/recharge/charge_items';
import { ConfirmRecharge } from '#/features/wallet/recharge/confirm_recharge';
import { PayMethods } from '#/features/wallet/recharge/pay_methods';
import { shopLooks } from '#/features/wallet/recharge/shop_look';
import { useBalance } from '#/features/wallet/recharge/use_balance';
import type { BannerModel } from '#/model/entrance';
import { hostPlatform } from '#/platform/host';
import { DiamondState } from './diamond_state';

const look = shopLooks.day;

/** Sells diamonds. */
export default function DiamondPage({ isProhibit }: { isProhibit: boolean }) {
  const state = useModel(() => new DiamondState(isProhibit));
  return (
    <View style={s.page}>
      <SoftLight />
      <Header />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.content}>
        {state.notices.length > 0 && (
          <View style={s.notices}>
            <MarqueeContinuous tips={state.notices} />
          </View>
        )}
        <MyDiamonds />
        {state.showsBanners && <Banners banners={state.banners} />}
        <ChargeItems state={state} look={look} />
        {hostPlatform() !== 'ios' && (
          <View>
            <PayMethods state={state} look={look} />
          </View>
        )}
        <More />
      </ScrollView>
      <Bottom state={state} />
    </View>
  );
}

const Header = () => (
  <CommonHeaderWidget
    title="余额"
    action={
      <Tap
        guard
        role="button"
        onPress={() => nav.push('/money_record', { showType: 'consumptionRecord' })}
        style={s.records}
      >
        <Txt size={14} color={colors.muted}>
          消费记录
        </Txt>
      </Tap>
    }
  />
);

function MyDiamonds() {
  const { diamond } = useBalance();
  return (
    <View style={s.card}>
      <Img src="images/pay_diamond_new.png" width={347} height={124} style={s.ground} />
      <Txt size={14} weight={500} color={colors.white}>
        我的钻石
      </Txt>
      <Txt size={38} weight={700} color={colors.white} lines={1} adjustsFontSizeToFit style={s.number}>
        {diamond?.num ?? '…'}
      </Txt>
    </View>
  );
}

const Banners = ({ banners }: { banners: readonly BannerModel[] }) => (
  <Carousel loop dots everyMs={4000} style={s.banners}>
    {banners.map((banner) => (
      <Tap key={banner.picUrl} guard role="button" aria-label={banner.title} onPress={() => open(banner)}>
        <Img src={banner.picUrl} width={347} height={74} style={s.banners} />
      </Tap>
    ))}
  </Carousel>
);

function open({ jumpUrl, title, type, goBack }: BannerModel) {
  if (!jumpUrl.trim()) return;
  void nav.push('/banner_activity', { banner_activity_url: jumpUrl, title, type, can_go_back: goBack === 1 });
  maidianApi.upload('banner_click', 'click', { scene: 'first', name: title });
}

const More = () => (
  <View>
    <Txt size={14} color={look.soft} style={s.label}>
      更多
    </Txt>
    <View style={s.more}>
      {!isProfitHidden() && <Way title="收益兑钻" icon="images/diamond_exchange_dia.png" page="/personal/wallet" />}
      <Way title="常见问题" icon="images/diamond_question.png" page="/recharge_problem" />
    </View>
  </View>
);

const Way = ({ title, icon, page }: { title: string; icon: string; page: PlainPage }) => (
  <Tap guard role="button" onPress={toPage(page)} style={s.way}>
    <Img src={icon} width={28} height={28} style={s.clear} />
    <Txt size={16} color={colors.ink} style={s.rest}>
      {title}
    </Txt>
    <Img src="images/mine_right_arrow.png" width={16} height={16} style={s.clear} />
  </Tap>
);

const Bottom = ({ state }: { state: DiamondState }) => (
  <View style={[s.bottom, { paddingBottom: screen.bottom + w(6) }]}>
    {state.showsTip && !isProfitHidden() && (
      <Img src="images/gift_bag_down_indicator.png" width={197} height={40.5} style={s.tip} />
    )}
    <ConfirmRecharge state={state} />
    <Tap guard role="link" onPress={() => nav.push('/recharge_terms')} style={s.terms}>
      <Txt size={12} color={colors.faint}>
        充值即代表同意<Txt color={colors.accent}>同城暖柚充值协议</Txt>
      </Txt>
    </Tap>
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  clear: { backgroundColor: 'transparent' },
  rest: { flex: 1 },
  records: { width: 60, height: 44, marginRight: 12, justifyContent: 'center' },
  content: { paddingHorizontal: 14, paddingBottom: 40, gap: 12 },
  notices: {
    height: 30,
    borderRadius: 15,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: colors.dim,
  },
  card: { height: 124, paddingHorizontal: 22, justifyContent: 'center', borderRadius: 20, boxShadow: shadows.float },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  number: { fontFamily: numerals, maxWidth: 190, lineHeight: 46 },
  banners: { height: 74, borderRadius: 12, overflow: 'hidden' },
  label: { marginBottom: 8 },
  more: { borderRadius: 16, backgroundColor: colors.card, paddingHorizontal: 14 },
  way: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 10 },
  bottom: { paddingHorizontal: 14, backgroundColor: colors.card, boxShadow: shadows.float },
  tip: { alignSelf: 'center', marginTop: 10, marginBottom: -8, backgroundColor: 'transparent' },
  terms: { height: 40, alignItems: 'center', justifyContent: 'center' },
});
