/*
 * Turns a banner message into its view: BannerView picks the function for the banner's type from
 * looks and calls it. Most kinds are a Pill filled with names, words and pictures in the order of
 * the Chinese sentence. Kinds that lead to a room hand the whole banner on as scene. Promotions
 * and invitations use Badged instead, and a server activity brings its own texts and colours. A
 * fraud warning or an invitation may also draw nothing.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient as Ground } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { background } from '#/components/tag/argb';
import { RoomAgent } from '#/features/room/room_agent';
import { Gender } from '#/model/gender';
import type { GiftModel } from '#/model/gift';
import type {
  GlobalFloatMsgBase,
  GlobalFloatMsgInviteReward,
  GlobalFloatMsgType,
  GlobalFloatMsgUserActivityResult,
} from '#/model/global_float_msg';
import { GOLD, LinkButton, Nick, Pair, Picture, Pill, SceneButton, WHITE, Words } from './pieces';

/** A banner of any kind. */
export function BannerView({ banner }: { banner: GlobalFloatMsgBase }) {
  // TypeScript can't tell that the function found fits this very banner, hence the cast; the type
  // Looks ensures it. The functions are called directly and not rendered as components, so one
  // that needs hooks must return a component of its own, or the hooks of BannerView would change
  // with the type.
  const draw = looks[banner.type] as (banner: GlobalFloatMsgBase) => ReactNode;
  return draw(banner);
}

const gift = <Picture src="images/marquee_send_gift.png" />;
/**
 * Gives for example 玫瑰(10钻), and undefined when the message has no gift.
 */
const priceOf = (present?: GiftModel) => present && `${present.name}(${present.price}钻)`;

/**
 * Demands an entry for each type of banner, so a new type doesn't compile until it has a look
 * here. Extract narrows the parameter to the message of that type.
 */
type Looks = { readonly [T in GlobalFloatMsgType]: (banner: Extract<GlobalFloatMsgBase, { type: T }>) => ReactNode };

/** What each kind of banner says, and where it leads. */
const looks: Looks = {
  sendGiftMsg: (banner) => (
    <Pill
      ground={gradients.violet}
      icon={gift}
      scene={banner}
      button={<SceneButton scene={banner} color={colors.glass} />}
    >
      <Nick user={banner.user} />
      <Words text="送给" />
      <Nick user={banner.recipient} />
      <Words color={GOLD} text={banner.gift?.name} />
      <Picture src={banner.gift?.icon} />
    </Pill>
  ),
  rechargeMsg: ({ user, rechargeAmount }) => (
    <Pill ground={gradients.violet} icon={gift}>
      <Nick user={user} />
      <Words text="成功充值了" />
      <Words color={GOLD} text={`${rechargeAmount}钻`} />
    </Pill>
  ),
  takeFundMsg: ({ user, fund }) => (
    <Pill ground={gradients.violet} icon={<Picture src="images/marquee_fund.png" />}>
      <Nick user={user} />
      <Words text="成功领取" />
      <Words color={GOLD} text={`${fund}元恋爱基金`} />
    </Pill>
  ),
  // Two people appear here: the finisher made the wish come true, and user is the one whose wish
  // it was. Swapping them turns the sentence around.
  completeWishList: (banner) => (
    <Pill
      ground={gradients.accent}
      icon={<Picture src="images/marquee_icon_wish_list.png" />}
      scene={banner}
      button={<SceneButton scene={banner} color={colors.glass} />}
    >
      <Nick user={banner.finisher} />
      <Words color={GOLD} text="完成了" />
      <Nick user={banner.user} />
      <Words color={GOLD} text="的心愿" />
      <Picture src={banner.giftIcon} />
    </Pill>
  ),
  treasureBox: (banner) => (
    <Pill
      ground={gradients.violet}
      icon={<Picture src="images/marquee_icon_find.png" />}
      scene={banner}
      button={<SceneButton scene={banner} color={colors.glass} />}
    >
      <Nick user={banner.user} />
      <Words color={WHITE} text="通过小棠送出" />
      <Words color={GOLD} text={priceOf(banner.gift)} />
      <Picture src={banner.gift?.icon} />
    </Pill>
  ),
  // Caption only shows words and handles no press itself. An empty buttonText falls back to 去看看
  // because of the ||. The !! keeps an empty highLightText from ending up as a bare string outside
  // a text element, which React Native doesn't allow.
  userHotPushCard: (banner) => (
    <Pill
      ground={gradients.violet}
      icon={gift}
      scene={banner}
      button={<Caption text={banner.buttonText || '去看看'} />}
    >
      <Nick user={banner.user} />
      <Words text={banner.content} />
      {!!banner.highLightText && <Words color={GOLD} text={banner.highLightText} />}
    </Pill>
  ),
  lotteryMsg: (banner) => (
    <Pill
      ground={gradients.festive}
      icon={<Picture src="images/marquee_icon_lottery.png" />}
      scene={banner}
      button={<SceneButton scene={banner} color={colors.glass} />}
    >
      <Nick user={banner.user} />
      <Words color={WHITE} text="获得" />
      <Words color={GOLD} text={priceOf(banner.gift)} />
      <Picture src={banner.gift?.icon} />
    </Pill>
  ),
  // A count of 0 or none is left out: 5 gives 获得5 and then the name of the reward, 0 gives 获得 and
  // the name alone.
  shareReward: ({ user, content, rewardType, rewardCount, rewardName }) => (
    <Pill
      ground={gradients.accent}
      icon={rewardType === 1 ? <Picture src="images/marquee_icon_diamond_reward.png" /> : gift}
    >
      <Nick user={user} />
      <Words text={content} />
      <Words color={GOLD} text={`获得${rewardCount || ''}${rewardName}`} />
    </Pill>
  ),
  // The ground is empty because the picture serves as the background.
  becameGuardMsg: ({ user, target }) => (
    <Pill ground={{}} picture="images/marquee_bg_guard.png" icon={<Picture src="images/live_room_guard_who.png" />}>
      <Nick user={user} />
      <Words color={GOLD} text="成为" />
      <Nick user={target} color={GOLD} />
      <Words color={GOLD} text="的守护" />
    </Pill>
  ),
  becameLoversMsg: ({ user, partner, loverType }) => {
    // Ground, ink and words are chosen together so that they stay in step. Any loverType other
    // than 0 or a missing one gives the platinum version.
    const [ground, ink, what] = loverType
      ? [gradients.accent, GOLD, '的白金情侣']
      : [gradients.festive, WHITE, '的情侣'];
    return (
      <Pill ground={ground} icon={<Pair first={user} second={partner} />}>
        <Nick user={user} />
        <Words color={ink} text="成为" />
        <Nick user={partner} color={ink} />
        <Words color={ink} text={what} />
      </Pill>
    );
  },
  // Only the portrait reacts to a press here, not the whole bar. Any gender but male, also a
  // missing one, reads 成为红娘.
  promotionMsg: ({ user }) => (
    <Badged badge="images/marquee_become_host.png" ground={gradients.festive}>
      <Txt size={12} color={WHITE}>
        恭喜
      </Txt>
      <Tap guard onPress={() => void jumpUtil.jumpToUserDataPage(user?.uid ?? 0)} style={s.portrait}>
        <Img src={user?.portrait} width={25} height={25} radius={12.5} placeholder="images/avatar_default.png" />
      </Tap>
      <Nick user={user} color={WHITE} />
      <Txt size={12} color={WHITE}>
        {user?.gender === Gender.male ? '成为月老' : '成为红娘'}
      </Txt>
    </Badged>
  ),
  inviteReward: (banner) => <InviteReward banner={banner} />,
  // The warning is shown only to somebody who is in a room. That is looked up when the banner is
  // drawn; entering or leaving later doesn't redraw it by itself.
  preventFraud: () =>
    RoomAgent.getLatestJoinRoom() ? (
      <Pill
        ground={{ backgroundColor: colors.dusk }}
        icon={<Picture src="images/live_waring.png" size={16} />}
        style={s.warning}
      >
        <Txt size={12} weight={600} color={colors.pale}>
          谨慎添加陌生人微信好友，不与陌生人发生钱财往来，谨防诈骗，以避免被骗!
        </Txt>
      </Pill>
    ) : null,
  userActivityResult: (banner) => <ActivityResult banner={banner} />,
};

const Caption = ({ text }: { text: string }) => (
  <View style={s.caption}>
    <Txt size={10} color={WHITE} lines={1}>
      {text}
    </Txt>
  </View>
);

/** A user got a present for inviting a friend to the app, or for being invited. */
function InviteReward({ banner }: { banner: GlobalFloatMsgInviteReward }) {
  const { user, invitee, rewardGift, rewardRole } = banner;
  // Role 1 reads "user got the gift by inviting a friend", role 2 "the invitee of user got the
  // gift". For other roles there is no sentence, so nothing is drawn.
  if (rewardRole !== 1 && rewardRole !== 2) return null;
  // The whole bar leads to the activity; 去参加 at its end is plain text without a press of its own.
  return (
    <Tap guard sinks onPress={() => void nav.push('/activity_double_egg')}>
      <Badged badge="images/marquee_send_gift.png" ground={gradients.violet}>
        <Nick user={user} color={WHITE} width={72} />
        <Txt size={12} color={WHITE}>
          {rewardRole === 1 ? '通过邀请好友注册得到' : '邀请的'}
        </Txt>
        {rewardRole === 2 && (
          <>
            <Nick user={invitee} color={WHITE} width={72} />
            <Txt size={12} color={WHITE}>
              得到
            </Txt>
          </>
        )}
        <Picture src={rewardGift?.icon} />
        <Words color={GOLD} text="去参加" />
      </Badged>
    </Tap>
  );
}

/** A result in one of the server's activities. The message brings texts, pictures and colours. */
function ActivityResult({ banner }: { banner: GlobalFloatMsgUserActivityResult }) {
  const { user, targetUser, icon, iconWidth, iconType, prefix, content, resultText, rewardIcon } = banner;
  // Half of what the icon has beyond a width of 30. For an icon of 50 it is 10: the pill moves 10
  // to the right and the icon 10 to the left, so the icon sticks out of the pill. An icon of 30 or
  // less gives 0. The pill's overflow has to be visible, or the part outside would be cut off.
  const beyond = Math.max(0, (iconWidth - 30) / 2);
  const face = <Img src={user?.portrait} width={30} height={30} radius={15} placeholder="images/avatar_default.png" />;
  // Stretched to the message's width and a height of 30, whatever the proportions of the picture.
  const picture = (
    <Img src={icon} width={iconWidth} height={30} fit="fill" style={[s.clear, { marginLeft: -w(beyond) }]} />
  );
  // Without a background in the message the festive gradient is used. A target whose uid is 0 or
  // missing counts as nobody, and the name is left out.
  return (
    <Pill
      ground={banner.background ? background(banner.background) : gradients.festive}
      icon={iconType === 1 ? face : picture}
      button={<LinkButton link={banner.jumpUri} text={banner.jumpText} color={colors.glass} />}
      style={{ marginLeft: w(beyond), overflow: 'visible' }}
    >
      {!!prefix && <Words color={WHITE} text={prefix} />}
      <Nick user={user} />
      <Words color={WHITE} text={content} />
      {(targetUser?.uid ?? 0) > 0 && <Nick user={targetUser} />}
      <Words color={GOLD} text={resultText} />
      <Picture src={rewardIcon} />
    </Pill>
  );
}

/**
 * The ground is a list of gradient colours; unlike the ground of a Pill, it can't be a style
 * object.
 */
interface BadgedProps {
  badge: string;
  ground: readonly string[];
  children: ReactNode;
}

/** A bar with a large badge over its beginning. */
const Badged = ({ badge, ground, children }: BadgedProps) => (
  <View style={s.badged}>
    <Ground colors={ground} style={s.bar}>
      {children}
    </Ground>
    <Img src={badge} width={40} height={40} style={[s.clear, s.badge]} />
  </View>
);

/**
 * The numbers of Badged belong together: the badge is 40 wide and lies over the start of the bar,
 * so the bar's paddingLeft of 46 leaves a gap of 6 before the first word. The bar is 34 high
 * within 40, so the badge rises 3 above it and 3 below. A badge of another size needs all of these
 * changed.
 */
const s = sheet({
  clear: { backgroundColor: 'transparent' },
  caption: {
    height: 18,
    minWidth: 40,
    paddingHorizontal: 5,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  warning: { height: 22, borderRadius: 8, paddingLeft: 8 },
  badged: { height: 40, justifyContent: 'center' },
  badge: { position: 'absolute', left: 0, top: 0 },
  bar: {
    height: 34,
    borderRadius: 17,
    paddingLeft: 46,
    paddingRight: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
  },
  portrait: { borderRadius: 12, borderWidth: 0.5, borderColor: WHITE },
});
