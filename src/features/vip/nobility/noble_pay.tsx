import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, showSheet, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { NotLoaded } from '#/components/not_loaded';
import { PayMethods } from '#/features/wallet/recharge/pay_methods';
import { shopLooks } from '#/features/wallet/recharge/shop_look';
import type { NoblePayment } from '#/model/vip';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { buyNobility, NobleOffer } from './noble_offer';

/** Sells a rank of the nobility. `status`: 0 if the user doesn't hold it yet. */
export function showNoblePay(noble: number, status: number) {
  if (hostPlatform() !== 'android') return showToastWidget('暂不支持该功能，敬请期待');
  void showSheet(<NoblePayWidget noble={noble} status={status} />, { full: true });
}

function NoblePayWidget({ noble, status }: { noble: number; status: number }) {
  const route = useRoute();
  const offer = useModel(() => new NobleOffer(noble, status, () => nav.remove(route)));
  return (
    <Panel foot={20} style={s.sheet}>
      <View style={s.plans}>
        {offer.isMissing && (
          <NotLoaded what="套餐" retry={offer.load} color={shopLooks.nobility.soft} style={s.missing} />
        )}
        {offer.plans.map((plan, i) => (
          <Plan
            key={plan.chargeId}
            plan={plan}
            isLongest={i === 1}
            isChosen={i === offer.chosen}
            onPress={() => offer.choose(i)}
          />
        ))}
      </View>
      <PayMethods state={offer} look={shopLooks.nobility} />
      <Tap sinks guard role="button" onPress={offer.buy}>
        <Gradient colors={gradients.gold} style={s.buy}>
          <ActWords act={buyNobility} color={BROWN}>
            <Txt size={18} weight={600} color={BROWN}>
              {status === 0 ? '立即开通' : '立即续费'}
            </Txt>
          </ActWords>
        </Gradient>
      </Tap>
    </Panel>
  );
}

const BROWN = colors.bronze;
const DIAMONDS_A_YUAN = 10;
const PERIODS: Record<number, string> = { 90: '季度(90天)', 360: '年度(360天)' };

interface PlanProps {
  plan: NoblePayment;
  isLongest: boolean;
  isChosen: boolean;
  onPress: () => void;
}

function Plan({ plan: { circle = 0, price = 0, reback = 0 }, isLongest, isChosen, onPress }: PlanProps) {
  const period = PERIODS[circle] ?? '月度(30天)';
  const aDay = ((price - reback / DIAMONDS_A_YUAN) / circle).toFixed(2);
  const ink = isChosen ? colors.gold : colors.ink;
  return (
    <Tap role="radio" aria-checked={isChosen} aria-label={`${period} ${price}元`} onPress={onPress} style={s.place}>
      <Gradient
        colors={isChosen ? [colors.dusk, colors.night] : [colors.white, colors.white]}
        direction="down"
        style={[s.plan, isChosen && s.chosen]}
      >
        <Txt size={14} weight={500} color={ink}>
          {period}
        </Txt>
        <View style={s.price}>
          <Txt size={14} weight={600} color={ink}>
            ¥
          </Txt>
          <Txt size={30} color={ink} style={s.number}>
            {price}
          </Txt>
        </View>
        <View style={s.bonus}>
          <Txt size={12} color={colors.accent}>
            赠{reback}钻
          </Txt>
        </View>
        <View style={[s.band, isChosen && s.chosenBand]}>
          <Txt size={12} weight={500} color={isChosen ? colors.bronze : colors.muted} lines={1}>
            {`折合 ${aDay}元/天`}
          </Txt>
        </View>
      </Gradient>
      {isLongest && <Img src="images/nobility_recharge_tip.png" width={34} style={s.tip} />}
    </Tap>
  );
}

const s = sheet({
  sheet: { paddingTop: 20, paddingHorizontal: 15, backgroundColor: colors.ground },
  plans: { minHeight: 165, flexDirection: 'row', gap: 8 },
  missing: { flex: 1 },
  place: { flex: 1, maxWidth: 140 },
  plan: {
    height: 165,
    paddingTop: 22,
    borderRadius: 16,
    borderWidth: 2,
    borderColor: colors.line,
    alignItems: 'center',
    gap: 6,
    overflow: 'hidden',
  },
  chosen: { borderColor: colors.gold },
  price: { flexDirection: 'row', alignItems: 'baseline', gap: 2 },
  number: { fontFamily: numerals, lineHeight: 38 },
  bonus: {
    height: 19,
    paddingHorizontal: 8,
    borderRadius: 9.5,
    justifyContent: 'center',
    backgroundColor: colors.cream,
  },
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 27,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  chosenBand: { backgroundColor: colors.gold },
  tip: { position: 'absolute', top: -7.5, right: 5, backgroundColor: 'transparent' },
  buy: { height: 48, marginTop: 20, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
});
