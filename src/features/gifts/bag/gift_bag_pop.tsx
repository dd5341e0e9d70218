/*
 * Shows the dialog that sells a bag of gifts to new men, and starts the payment. The caller passes
 * the bag from the server and a look, which says how it appears and closes and where it was
 * offered. The cross and the back button share one way of closing, while buying removes the dialog
 * directly and then runs the order. A countdown below the buy button is worked out again each
 * second from the bag's end time.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { glide } from '#/base/motion';
import { nav, type Route, showDialog, useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { PoppingIn } from '#/components/popping_in';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackNewBagClickRecharge } from '#/control/track/track_personal';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { hasWechat } from '#/features/wechat/has_wechat';
import type { GiftModel } from '#/model/gift';
import type { GiftBagItem, NewUserGiftBagItem } from '#/model/new_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';

export interface GiftBagLook {
  /** Where it was offered, as the statistics call it. */
  enterLabel: string;
  showEnterAnimation?: boolean;
  /** It shrinks into the lower edge, where its button is. */
  showCloseAnimation?: boolean;
  /** For the test group: in a room the first gift is a line, elsewhere it is the largest thing. */
  showType: 'liveRoomIn' | 'liveRoomOut';
}

interface PopProps {
  bag: NewUserGiftBagItem;
  look: GiftBagLook;
  /** The user is in the test group, whose bag also shows its first gift. Only the cross closes it. */
  isTest: boolean;
}

/** Offers the bag of gifts for new men. Ends when it has closed. */
export function showGiftBag(bag: NewUserGiftBagItem, look: GiftBagLook) {
  // Read once at opening, so that the layout and the way the dialog can be dismissed agree for as
  // long as it is open.
  const isTest = DorvZTConfigManager.instance.maleFirstChargeTest;
  return showDialog(<NewUserIntroduceGiftBag bag={bag} look={look} isTest={isTest} />, { dismissible: !isTest });
}

function NewUserIntroduceGiftBag({ bag, look, isTest }: PopProps) {
  const route = useRoute();
  const { leaving, close } = useClosing(route, look);
  // Back takes the same way as the cross, so it also gets the closing animation. Returning true
  // marks the press as handled.
  useBack(() => {
    close();
    return true;
  });
  // Outside the test group, or if the list has no gift, this is undefined and neither form of the
  // gift is drawn.
  const [gift] = isTest ? withoutGaps(bag.giftContents) : [];
  const isInRoom = look.showType === 'liveRoomIn';
  // The plain bag is 426 high. The gift as a line adds 83, the large gift 113.
  const height = isTest ? (isInRoom ? 509 : 539) : 426;
  const content = (
    <>
      <View style={[s.card, { height: w(height) }]}>
        <Img src={bag.backgroundPicUrl} fit="fill" radius={20} style={StyleSheet.absoluteFill} />
        <View style={s.head}>
          <Img src={bag.bagHeader?.picUrl} fit="contain" style={s.title} />
          <Txt size={14} lines={1} color={colors.muted}>
            {bag.bagHeader?.description}
          </Txt>
        </View>
        {gift && !isInRoom && <LargeGift gift={gift} />}
        <View style={s.rewards}>
          {withoutGaps(bag.bagContents)
            .slice(0, 4)
            .map((item, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
              <Reward key={i} item={item} />
            ))}
        </View>
        {gift && isInRoom && <GiftLine gift={gift} />}
        <View style={s.foot}>
          <BuyButton items={bag.bagBottom ?? []} onPress={() => buy(route, look)} />
          <TimeLeft bag={bag} />
        </View>
      </View>
      <Svga src="images/star.svga" style={s.stars} />
      <Tap role="button" aria-label="关闭" hitSlop={8} onPress={close} style={s.close}>
        <CloseMark on="picture" />
      </Tap>
    </>
  );
  // The shrinking wraps the entrance animation, so the two transforms stay on separate views.
  // While the bag is open the value rests at 0, which means no shift and full size.
  return (
    <Animated.View style={[!isTest && s.raised, shrinking(leaving)]}>
      {look.showEnterAnimation ? <PoppingIn>{content}</PoppingIn> : content}
    </Animated.View>
  );
}

/** The server may leave places of its lists empty. */
const withoutGaps = <T,>(list: readonly (T | undefined)[] = []) => list.flatMap((one) => one ?? []);

/**
 * Gives the progress of the closing animation, from 0 to 1, and the function that starts it.
 */
function useClosing(route: Route, { showCloseAnimation }: GiftBagLook) {
  // Kept in a ref, so a redraw goes on with the same value and doesn't start from 0 again.
  const leaving = useRef(new Animated.Value(0)).current;
  const isLeaving = useRef(false);
  const close = () => {
    if (!showCloseAnimation) return void route.close();
    // The bag can still be tapped during its 300 ms of shrinking. A second close would start the
    // animation again.
    if (isLeaving.current) return;
    isLeaving.current = true;
    // The route is removed only when the animation has ended. Removing it earlier would cut the
    // shrinking off.
    glide(leaving, { to: 1, ms: 300, easing: Easing.linear }, () => {
      maidianApi.upload('newbag_click_close', 'click');
      nav.remove(route);
    });
  };
  return { leaving, close };
}

/**
 * Moves the bag down by half a screen while its scale falls from 1 to 0. At 0.5 it stands a
 * quarter of the screen lower, at half its size.
 */
const shrinking = (leaving: Animated.Value) => ({
  transform: [
    { translateY: leaving.interpolate({ inputRange: [0, 1], outputRange: [0, screen.height / 2] }) },
    { scale: leaving.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }) },
  ],
});

/**
 * Stands outside the component because the order runs on after the dialog has been removed. All
 * bags share this one act.
 */
const order = new Act(async () => void (await AndroidPayManager.newUserIntroduceGiftBag()));

/** The bag stays open if the user first needs a phone number or WeChat. */
const buy = (route: Route, { enterLabel }: GiftBagLook) =>
  withPhone('', async () => {
    // Tracked before the check for WeChat, so a tap counts even if the purchase can't go on yet.
    trackNewBagClickRecharge(enterLabel);
    if (!(await hasWechat())) return;
    // Removed directly and not through close(), so buying neither shrinks the bag nor uploads a
    // closing click. The dialog goes first, and the progress display then covers the order.
    nav.remove(route);
    void ShowProgressHud.during(order.run());
  });

/**
 * Up to four of these stand side by side: 4 × 72 = 288 of the row's 304. The caption is cut after
 * two lines.
 */
const Reward = ({ item: { picUrl, description } }: { item: GiftBagItem }) => (
  <View style={s.reward}>
    <View style={s.tile}>
      <Img src={picUrl} width={48} height={48} fit="contain" style={s.clear} />
    </View>
    <Txt size={12} lines={2} color={colors.ink} style={s.caption}>
      {description}
    </Txt>
  </View>
);

const LargeGift = ({ gift: { icon, name } }: { gift: GiftModel }) => (
  <View style={s.gift}>
    <Img src={icon} width={100} height={100} fit="contain" style={s.clear} />
    <Txt size={12} lines={1} color={colors.ink}>
      礼物: {name}
    </Txt>
  </View>
);

/**
 * The gift's form inside a room, which has its description as well as its name.
 */
const GiftLine = ({ gift: { icon, name, giftDes } }: { gift: GiftModel }) => (
  <View style={s.line}>
    <Img src={icon} width={64} height={64} fit="contain" style={s.clear} />
    <View style={s.about}>
      <Txt size={12} weight={600} lines={2} color={colors.ink}>
        {giftDes}
      </Txt>
      <Txt size={12} lines={1} color={colors.muted}>
        礼物: {name}
      </Txt>
    </View>
  </View>
);

/**
 * Gaps stay in this list, unlike in the others, because the place of an item decides its role. If
 * the first were missing and gaps were dropped, the tag would become the button.
 */
type Items = readonly (GiftBagItem | undefined)[];

/** The second item is a tag at its corner. */
const BuyButton = ({ items: [button, tag], onPress }: { items: Items; onPress: () => void }) => (
  <Tap sinks guard role="button" aria-label={button?.description || '购买'} onPress={onPress} style={s.button}>
    <Img src={button?.picUrl} fit="fill" radius={25} style={StyleSheet.absoluteFill} />
    <Txt size={18} weight={600} lines={1} color={colors.white}>
      {button?.description || '购买'}
    </Txt>
    {tag && (
      <View style={s.tag}>
        <Img src={tag.picUrl} fit="fill" style={[StyleSheet.absoluteFill, s.clear]} />
        <Txt size={16} lines={1} color={colors.white}>
          {tag.description}
        </Txt>
      </View>
    )}
  </Tap>
);

/**
 * Shows the server's text until the first tick, one second after the bag appears, and its own
 * reckoning from then on. Each tick starts from endsAt, in milliseconds, and the clock, so late
 * ticks don't add up to an error.
 */
function TimeLeft({ bag: { countDownString, endsAt } }: { bag: NewUserGiftBagItem }) {
  const [text, setText] = useState(countDownString);
  useEffect(() => {
    const timer = setInterval(() => setText(timeLeftText((endsAt - Date.now()) / 1000)), 1000);
    // Stops the timer when the bag closes or gets another end time. Otherwise it would go on
    // setting the text of a view that is gone.
    return () => clearInterval(timer);
  }, [endsAt]);
  return (
    <Txt size={12} lines={1} color={colors.muted} style={s.time}>
      {text}
    </Txt>
  );
}

/**
 * Writes a number of seconds as whole days, hours and minutes, or says that the countdown has
 * ended.
 */
export function timeLeftText(seconds: number): string {
  // Rounding comes before the test for the end: 0.4 seconds become 0 and count as over, while 59.6
  // become 60 and give one minute.
  const rest = Math.round(seconds);
  if (rest <= 0) return '倒计时结束';
  // Each unit takes what the larger one leaves. For 90,060: 90,060 / 86,400 gives 1 day, the
  // remaining 3,660 / 3,600 gives 1 hour, and the last 60 / 60 gives 1 minute.
  const [days, hours, minutes] = [rest / 86_400, (rest % 86_400) / 3600, (rest % 3600) / 60].map(Math.floor);
  return `${days}天${hours}小时${minutes}分钟`;
}

/**
 * The stars are drawn after the card and reach beyond its edge, so they take no touches and let
 * taps through to what they cover. The tag's negative top lifts it over the upper edge of the buy
 * button.
 */
const s = sheet({
  raised: { marginBottom: 50 },
  card: { width: 320, alignItems: 'center', justifyContent: 'space-between', paddingTop: 26, paddingBottom: 16 },
  clear: { backgroundColor: 'transparent' },
  title: { width: 120, height: 26, backgroundColor: 'transparent' },
  head: { alignItems: 'center', gap: 8 },
  rewards: { width: 304, height: 107, flexDirection: 'row', justifyContent: 'space-evenly' },
  reward: { width: 72, alignItems: 'center', gap: 6 },
  tile: {
    width: 64,
    height: 64,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  caption: { maxHeight: 33, textAlign: 'center' },
  gift: { alignItems: 'center', gap: 4 },
  line: {
    width: 284,
    height: 84,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: colors.card,
  },
  about: { width: 180, gap: 4 },
  foot: { alignItems: 'center', gap: 10 },
  button: { width: 260, height: 50, alignItems: 'center', justifyContent: 'center' },
  tag: {
    position: 'absolute',
    top: -26,
    right: 10,
    width: 90,
    height: 36,
    paddingBottom: 7,
    alignItems: 'center',
    justifyContent: 'center',
  },
  time: { height: 17 },
  stars: { position: 'absolute', top: -28, right: -50, width: 375, height: 120, pointerEvents: 'none' },
  close: {
    alignSelf: 'center',
    width: 30,
    height: 30,
    marginTop: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
