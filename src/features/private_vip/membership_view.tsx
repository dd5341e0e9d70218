/*
 * Draws the sheet's content from one MembershipOffer, which the top component creates and passes
 * down. Taps on a plan or a pay type call the offer, its update redraws the tree, and the price
 * colours, the privilege texts and the button follow from its getters. Apart from whether all pay
 * types are shown, the components here keep no state of their own. The plans, the error view, the
 * pay types and the button come and go independently, depending on what has loaded and on who is
 * looking.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import type { AndroidPayType } from '#/model/payment';
import type { UserInfo } from '#/model/user';
import type { PrivateVipChargeModel } from '#/model/vip';
import { buyMembership, MembershipOffer } from './membership_offer';

/** Sells the membership with a matchmaker. */
export function MembershipView({ matchmaker, liveId }: { matchmaker: UserInfo; liveId: string }) {
  const route = useRoute();
  // Closing removes this very route, so whatever has been opened on top of the sheet in the
  // meantime isn't closed in its place. The offer is built from the first matchmaker and liveId
  // and isn't rebuilt when the props change.
  const offer = useModel(() => new MembershipOffer(matchmaker.id, liveId, () => nav.remove(route)));
  // The button floats over the scrolled content, so a spacer of 72 follows the privileges: with
  // the 16 of bottom padding that makes 88, enough to scroll the last row clear of the 84 high
  // foot. A matchmaker who looks at the own offer gets neither button nor spacer. When none are
  // sold, the pay types go too, but the privileges stay.
  return (
    <View style={s.whole}>
      <ScrollView contentContainerStyle={s.content}>
        {offer.plans.length > 0 && <Plans offer={offer} />}
        {offer.isMissing && <NotLoaded what="会员套餐" retry={offer.load} style={s.missing} />}
        {!offer.sellsNone && <PayTypes offer={offer} />}
        <Privileges plan={offer.chosen} />
        {!offer.isOwn && <View style={s.underButton} />}
      </ScrollView>
      {!offer.sellsNone && !offer.isOwn && <BuyButton offer={offer} />}
    </View>
  );
}

const showRules = () => void nav.push('/matchmaker_exclusive_vip_rule', 'center');

/**
 * `chosen` returns an element of this same `plans` array, so comparing by identity marks exactly
 * one tile. The end date is an empty string for non-members, hence the `!!`, which keeps a bare
 * string from being rendered outside a text element.
 */
const Plans = ({ offer }: { offer: MembershipOffer }) => (
  <>
    <View style={s.heading}>
      <Txt size={14} weight={600} color={colors.ink}>
        开通专属会员，获得专属相亲服务
      </Txt>
      <Tap guard role="button" aria-label="专属会员说明" hitSlop={12} onPress={showRules}>
        <Icon name="question-fill" size={16} color={colors.faint} />
      </Tap>
    </View>
    <View style={s.plans}>
      {offer.plans.map((plan) => (
        <Plan key={plan.chargeId} plan={plan} isChosen={plan === offer.chosen} onPress={() => offer.choose(plan)} />
      ))}
    </View>
    {!!offer.endsOn && (
      <Txt size={14} color={PINK} style={s.until}>
        有效期至：{offer.endsOn}
      </Txt>
    )}
  </>
);

/**
 * Has to stand above the style sheet, which reads it while the module loads. The components read
 * it only when they render, so Plans may come before it. It must be a six-digit hex colour,
 * because the gradients append two alpha digits to it.
 */
const PINK = colors.accent;

interface PlanProps {
  plan: PrivateVipChargeModel;
  /**
   * Switches the border, the price colour and the corner mark, and is announced as the radio's
   * checked state.
   */
  isChosen: boolean;
  onPress: () => void;
}

/**
 * The spoken label joins name and price, as in "… 30元", and leaves out the days. An unchosen tile
 * has a white border of the same width as the pink one, so choosing it doesn't shift its content.
 * A long name is cut to one line and shrinks, which leaves room for the days beside it.
 */
const Plan = ({ plan: { desc, day, price }, isChosen, onPress }: PlanProps) => (
  <Tap
    role="radio"
    aria-checked={isChosen}
    aria-label={`${desc} ${price}元`}
    onPress={onPress}
    style={[s.plan, isChosen && s.chosen]}
  >
    <View style={s.line}>
      <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.shrinks}>
        {desc}
      </Txt>
      <View style={s.days}>
        <Txt size={10} color={PINK}>
          {day}天
        </Txt>
      </View>
    </View>
    <View style={s.price}>
      <Txt size={24} color={isChosen ? PINK : colors.ink} style={s.number}>
        {price}
      </Txt>
      <Txt size={12} color={isChosen ? PINK : colors.ink}>
        元
      </Txt>
    </View>
    {isChosen && (
      <View style={s.mark}>
        <Txt size={10} weight={500} color={colors.white}>
          已选
        </Txt>
      </View>
    )}
  </Tap>
);

/**
 * The order matters: only the first entry is visible until the user asks for more, so it has to be
 * the type that the offer starts with. Otherwise the preselected type would be hidden.
 */
const PAY_TYPES: readonly [type: AndroidPayType, icon: string, title: string][] = [
  ['weChat', 'images/weChat_new.png', '微信支付'],
  ['aliPay', 'images/alipay.png', '支付宝支付'],
];

/** WeChat, and after a tap Alipay as well. */
function PayTypes({ offer }: { offer: MembershipOffer }) {
  // Only ever set to true, so the list stays open until the component unmounts. The link that
  // opens it disappears with the same tap.
  const [showsAll, showAll] = useState(false);
  return (
    <>
      <View style={s.heading}>
        <Txt size={14} weight={600} color={colors.ink} style={s.grows}>
          支付方式
        </Txt>
        {!showsAll && (
          <Tap guard role="button" hitSlop={10} onPress={() => showAll(true)} style={s.line}>
            <Txt size={12} color={colors.faint}>
              其他支付方式
            </Txt>
            <Icon name="caret-right-bold" size={10} color={colors.faint} />
          </Tap>
        )}
      </View>
      <View style={s.card}>
        {PAY_TYPES.slice(0, showsAll ? 2 : 1).map(([type, icon, title]) => {
          // The choice lives in the offer, where `buy` reads it, and not in this component.
          const isChosen = type === offer.payType;
          return (
            <Tap key={type} role="radio" aria-checked={isChosen} onPress={() => offer.payWith(type)} style={s.pay}>
              <Img src={icon} width={24} height={24} style={s.clear} />
              <Txt size={14} color={colors.ink} style={s.grows}>
                {title}
              </Txt>
              <Img src={`images/sign_in_vip_${isChosen ? 'select' : 'normal'}.png`} width={20} height={20} />
            </Tap>
          );
        })}
      </View>
    </>
  );
}

/**
 * `icon` is the middle part of an image's file name and also the row's key, so it must be unique
 * among all the rows shown together.
 */
type Privilege = readonly [icon: string, title: string, about: string];

/**
 * These hold for any plan, so they are shown even before the plans have loaded.
 */
const PRIVILEGES: readonly Privilege[] = [
  ['specify', '消息置顶', '专属会员发送给起专属红娘的未读消息将在其消息页面置顶，第一时间得到回复'],
  ['blind', '介绍对象', '专属红娘会帮你找到满意的对象，每月为你一些推荐异性，并组织视频相亲'],
  ['advisory', '情感咨询', '专属红娘为你提供情感咨询服务，协助你解决各类感情问题'],
];

/**
 * The numbers come from the plan: a `link` of 3 reads "3次" and a `duration` of 60 reads "60分钟".
 * Choosing another plan therefore changes both texts.
 */
const privilegesOf = ({ link, duration }: PrivateVipChargeModel): Privilege[] => [
  ['lianmai', '免费上麦', `开通专属会员后可获得${link}次在该红娘公开直播间免费上麦的机会，会员截止后过期`],
  ['duration', '专属相亲时长', `开通专属会员后可获得${duration}分钟在该红娘专属直播间免费上麦的机会，会员截止后过期`],
];

/**
 * With a plan there are 2 + 3 = 5 rows, the plan's own first. Without one only the three fixed
 * rows remain. The dashes beside the title fade outwards: the appended 00 is an alpha of zero on
 * the same pink.
 */
const Privileges = ({ plan }: { plan?: PrivateVipChargeModel }) => (
  <>
    <View style={s.middle}>
      <Gradient colors={[`${PINK}00`, PINK]} style={s.dash} />
      <Txt size={16} weight={600} color={colors.ink}>
        特权说明
      </Txt>
      <Gradient colors={[PINK, `${PINK}00`]} style={s.dash} />
    </View>
    <View style={s.card}>
      {[...(plan ? privilegesOf(plan) : []), ...PRIVILEGES].map(([icon, title, about]) => (
        <View key={icon} style={s.privilege}>
          <Img src={`images/private_vip_popup_${icon}.png`} width={40} height={40} style={s.clear} />
          <View style={s.about}>
            <Txt size={14} weight={600} color={colors.ink}>
              {title}
            </Txt>
            <Txt size={12} color={colors.faint}>
              {about}
            </Txt>
          </View>
        </View>
      ))}
    </View>
  </>
);

/**
 * `onPressed` is undefined while no plan is chosen, for example before the prices arrive or after
 * they failed. The button gets the same Act that `buy` runs, so both refer to one purchase. The
 * background starts transparent, which lets the content fade out beneath the button instead of
 * ending at a hard edge.
 */
const BuyButton = ({ offer }: { offer: MembershipOffer }) => (
  <Gradient colors={[`${colors.ground}00`, colors.ground, colors.ground]} direction="down" style={s.foot}>
    <JhButton
      guard
      text={offer.isMember ? '立即续费' : '立即开通'}
      width={260}
      act={buyMembership}
      onPressed={offer.chosen && offer.buy}
    />
  </Gradient>
);

/**
 * Two plan tiles take 2 × 166 = 332, which with the side padding of 2 × 16 needs a width of 364.
 * What is left goes between them. The mark sits at -1 to cover the tile's border in the corner,
 * and the tile's hidden overflow cuts it to the rounded shape.
 */
const s = sheet({
  whole: { flex: 1 },
  content: { paddingHorizontal: 16, paddingBottom: 16 },
  clear: { backgroundColor: 'transparent' },
  grows: { flex: 1 },
  shrinks: { flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  heading: { marginTop: 16, marginBottom: 10, flexDirection: 'row', alignItems: 'center', gap: 4 },
  plans: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10 },
  plan: {
    width: 166,
    height: 71,
    paddingHorizontal: 12,
    borderWidth: 1.5,
    borderColor: colors.white,
    borderRadius: 12,
    justifyContent: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
    overflow: 'hidden',
  },
  chosen: { borderColor: PINK },
  days: {
    height: 15,
    paddingHorizontal: 5,
    borderRadius: 7.5,
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  price: { flexDirection: 'row', alignItems: 'baseline', gap: 2 },
  number: { fontFamily: numerals },
  mark: {
    position: 'absolute',
    right: -1,
    top: -1,
    height: 17,
    paddingHorizontal: 7,
    borderBottomLeftRadius: 12,
    justifyContent: 'center',
    backgroundColor: PINK,
  },
  until: { marginTop: 10 },
  missing: { height: 151 },
  card: { paddingHorizontal: 14, borderRadius: 12, backgroundColor: colors.card },
  pay: { height: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  middle: {
    marginTop: 20,
    marginBottom: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
  },
  dash: { width: 36, height: 2, borderRadius: 1 },
  privilege: { paddingVertical: 12, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 3 },
  underButton: { height: 72 },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 84, paddingTop: 20, alignItems: 'center' },
});
