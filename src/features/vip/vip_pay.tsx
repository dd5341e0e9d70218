import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, showSheet, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { AndroidPayType } from '#/model/payment';
import type { VipChargeModel, VipType } from '#/model/vip';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { VipPayBannerWidget } from './vip_pay_banner';
import { buyVip, VipPayProvider } from './vip_pay_state';

/** Sells memberships. `privilege`: the number of the banner to begin with. */
export function showVipPay(privilege: number, type: VipType = 'svip') {
  if (hostPlatform() === 'ios') return showToastWidget('暂不支持该功能，敬请期待');
  void showSheet(<VipPayWidget initIndex={privilege} type={type} />, { full: true });
}

function VipPayWidget({ initIndex, type }: { initIndex: number; type: VipType }) {
  const route = useRoute();
  const state = useModel(() => new VipPayProvider(type, () => nav.remove(route)));
  return (
    <View role="dialog" aria-label="开通会员" style={[s.sheet, { paddingBottom: screen.bottom + w(18) }]}>
      <VipPayBannerWidget initIndex={initIndex} />
      <Plans state={state} />
      <Pay state={state} how="aliPay" icon="images/vip_pay_black_choose.png" words="支付宝获取" />
      <Pay state={state} how="weChat" icon="images/vip_pay_white_choose.png" words="微信获取" />
    </View>
  );
}

function Plans({ state }: { state: VipPayProvider }) {
  if (state.phase === 'failed') return <NotLoaded what="套餐" retry={() => state.getVipChargeData()} style={s.plans} />;
  return (
    <Strip style={s.plans} contentContainerStyle={s.row}>
      {state.phase === 'loading'
        ? ['a', 'b', 'c'].map((place) => <View key={place} style={[s.plan, s.waiting]} />)
        : state.chargeList.map((plan) => (
            <Plan key={plan.chargeId} plan={plan} isChosen={plan === state.chosen} onPress={() => state.choose(plan)} />
          ))}
    </Strip>
  );
}

const UNITS: Record<string, string> = { y: '年', d: '日' };

function Plan({ plan, isChosen, onPress }: { plan: VipChargeModel; isChosen: boolean; onPress: () => void }) {
  const { durationNum, durationUnit, price, priceDesc, label, labelDesc } = plan;
  const unit = UNITS[durationUnit] ?? '个月';
  const ink = isChosen ? GOLD : colors.ink;
  return (
    <Tap
      role="radio"
      aria-checked={isChosen}
      aria-label={`${durationNum}${unit} ${price}元`}
      onPress={onPress}
      style={[s.plan, isChosen && s.chosen]}
    >
      <View style={s.duration}>
        <Txt size={34} color={ink} style={s.number}>
          {durationNum}
        </Txt>
        <Txt size={16} weight={600} color={ink} style={s.unit}>
          {unit}
        </Txt>
      </View>
      <Txt size={16} weight={500} color={ink}>
        ¥{price}
      </Txt>
      <Txt size={12} color={colors.faint} lines={1}>
        {priceDesc}
      </Txt>
      {isChosen && (
        <View style={s.band}>
          <Txt size={12} weight={500} color={colors.white} lines={1}>
            {labelDesc}
          </Txt>
        </View>
      )}
      {!!label && <Img src={label} width={111} style={s.label} />}
    </Tap>
  );
}

const GOLD = colors.amber;

interface PayProps {
  state: VipPayProvider;
  how: AndroidPayType;
  icon: string;
  words: string;
}

const Pay = ({ state, how, icon, words }: PayProps) => (
  <View style={s.pay}>
    <JhButton
      guard
      kind={how}
      text={words}
      icon={<Img src={icon} width={22} height={22} style={s.clear} />}
      act={state.payType === how ? buyVip : undefined}
      onPressed={() => state.pay(how)}
    />
    {how === 'aliPay' && DorvZTConfigManager.instance.isShowSupportPayText && (
      <View style={s.chip}>
        <Txt size={10} weight={500} color={colors.aliPay}>
          支持花呗
        </Txt>
      </View>
    )}
  </View>
);

const s = sheet({
  sheet: { borderTopLeftRadius: 20, borderTopRightRadius: 20, overflow: 'hidden', backgroundColor: colors.ground },
  clear: { backgroundColor: 'transparent' },
  plans: { height: 186, flexGrow: 0 },
  row: { paddingHorizontal: 14, paddingVertical: 18, gap: 9 },
  plan: {
    width: 111,
    height: 150,
    paddingBottom: 14,
    borderRadius: 16,
    borderWidth: 2.5,
    borderColor: colors.white,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  waiting: { opacity: 0.6 },
  chosen: { borderColor: colors.amber },
  duration: { flexDirection: 'row', alignItems: 'flex-end', height: 44 },
  number: { fontFamily: numerals, lineHeight: 44 },
  unit: { marginLeft: 2, marginBottom: 6 },
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomLeftRadius: 12,
    borderBottomRightRadius: 12,
    backgroundColor: colors.amber,
  },
  label: { position: 'absolute', left: -2.5, top: -11, backgroundColor: 'transparent' },
  pay: { marginHorizontal: 16, marginTop: 12 },
  chip: {
    position: 'absolute',
    right: 16,
    top: 15,
    height: 18,
    paddingHorizontal: 6,
    borderRadius: 9,
    pointerEvents: 'none',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
});
