import type { ReactNode } from 'react';
import { View } from 'react-native';
import { guideAction } from '#/api/guide_action';
import { Controller, useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { click, visit } from '#/control/track/event';
import { Dadavav } from '#/model/dadavav';
import { FirstPayGiftModel, type Items } from '#/model/first_charge';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { AndroidPayManager } from '../android_pay_manager';

/** The gift bag that a dialog shows. */
class GiftBag extends Controller {
  bag = new FirstPayGiftModel();
  readonly load = this.own(new Act(() => guideAction.fetchFirstPayGiftData(this.bagId, this.random)));

  constructor(
    public bagId: number,
    /** 0 loads the bag `bagId`, 1 a random other one. */
    readonly random: 0 | 1,
  ) {
    super();
  }

  override onInit() {
    void this.change();
  }

  /** Keeps the bag that is shown if the new one has no gifts. */
  async change() {
    const answer = await this.load.run();
    const bag = answer?.read((data) => FirstPayGiftModel.fromJson(data));
    if (!bag?.items?.length) return;
    this.bag = bag;
    this.bagId = bag.bagId ?? 0;
    this.update();
  }
}

const about = (event: string, gift = `one_charge_${event}_gift`) =>
  click(`one_head_charge_${event}`, (bag: number) => {
    const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    return { [`one_charge_${event}_user`]: isWoman ? 0 : 1, [gift]: bag };
  });
const track = {
  shown: visit('one_head_charge_tips'),
  change: about('change', 'one_charge__change_gift'),
  buy: about('buy'),
  close: about('close'),
  put: about('put'),
};

/** Offers a gift bag for a first payment. */
export function LiveRoomFirstPayDialog() {
  const route = useRoute();
  const state = useModel(() => {
    track.shown();
    return new GiftBag(0, 1);
  });
  const { bag, bagId } = state;
  const change = () => {
    track.change(bagId);
    void state.change();
  };
  const buy = () => {
    track.buy(bagId);
    route.close();
    if (bagId && hostPlatform() === 'android') void ShowProgressHud.during(AndroidPayManager.liveRoomFirstPay(bagId));
  };
  const close = () => {
    track.close(bagId);
    route.close();
  };
  return (
    <View role="dialog" aria-label="首充大礼包" style={s.offer}>
      <Img src="images/first_pay_dialog_bg.png" width={310} height={456} style={s.ground} />
      <Txt size={16} weight={500} color={colors.white} lines={1}>
        价值 <Txt style={s.before}>{bag.originalPrice}</Txt>
        {'  元大礼包 仅售'}
        <Txt size={24} weight={700} color={GOLD}>
          1
        </Txt>
        元
      </Txt>
      <Gifts bag={bag} />
      <Tap sinks role="button" onPress={change} style={s.change}>
        <ActWords act={state.load} style={s.changeWords}>
          <Icon name="arrow-clockwise-bold" size={14} color={colors.white} />
          <Txt size={14} color={colors.white}>
            换一批
          </Txt>
        </ActWords>
      </Tap>
      <GoldButton text="1元抢购" isOff={!bagId} onPress={buy} />
      <Tap role="button" aria-label="关闭" onPress={close} style={s.close}>
        <Icon name="x-bold" size={16} color={colors.white} />
      </Tap>
    </View>
  );
}

/** Shows the gift bag that was bought. Its gifts are in the backpack. */
export function LiveRoomFirstPaySuccessDialog({ giftPackId }: { giftPackId: number }) {
  const route = useRoute();
  const { bag, bagId } = useModel(() => new GiftBag(giftPackId, 0));
  const put = () => {
    track.put(bagId);
    route.close();
  };
  return (
    <Gradient colors={gradients.dawn} direction="down" style={s.bought}>
      <Img src="images/first_pay_success.png" width={120} height={96} style={s.clear} />
      <Txt size={20} weight={700} color={colors.ink}>
        购买成功
      </Txt>
      <Txt size={14} color={colors.muted} lines={1}>
        奖品已经发放到您的背包中
        {bag.originalPrice !== undefined && (
          <Txt size={14} weight={600} color={colors.accent}>{`（ 价值${bag.originalPrice}元 ）`}</Txt>
        )}
      </Txt>
      <Gifts bag={bag} />
      <JhButton guard text="放入背包" width={242} onPressed={put} />
    </Gradient>
  );
}

function GoldButton({ text, isOff, onPress }: { text: string; isOff: boolean; onPress: () => void }) {
  return (
    <Tap sinks guard role="button" disabled={isOff} onPress={onPress} style={isOff && s.off}>
      <Gradient direction="down" colors={gradients.gold} style={s.button}>
        <Txt size={18} weight={700} color={colors.accent}>
          {text}
        </Txt>
      </Gradient>
    </Tap>
  );
}

const Gifts = ({ bag }: { bag: FirstPayGiftModel }) => (
  <View style={s.gifts}>
    {bag.items?.map((item) => (
      <Gift key={item.giftId} item={item} />
    ))}
  </View>
);

/** Gifts without a price show how many days they last. */
function Gift({ item: { title, image, price, num, expire } }: { item: Items }): ReactNode {
  return (
    <View style={s.gift}>
      <Img src={image} width={48} height={48} style={s.clear} />
      <Txt size={12} color={colors.ink} lines={1}>
        {title}
      </Txt>
      <View style={s.value}>
        {!!price && <Img src="images/diamond_new.png" width={11} height={11} style={s.clear} />}
        <Txt size={12} color={colors.faint}>
          {price || `${expire ?? 0}天`}
        </Txt>
      </View>
      <View style={s.badge}>
        <Txt size={10} weight={600} color={colors.white}>
          x{num ?? 0}
        </Txt>
      </View>
    </View>
  );
}

const GOLD = colors.gold;
const s = sheet({
  offer: { width: 310, height: 456, paddingTop: 116, alignItems: 'center', borderRadius: 20, overflow: 'hidden' },
  ground: { position: 'absolute', left: 0, top: 0 },
  before: { textDecorationLine: 'line-through', fontWeight: '700', color: GOLD },
  gifts: {
    width: 282,
    height: 196,
    marginTop: 10,
    padding: 8,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    gap: 8,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  gift: {
    width: 83,
    height: 86,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.blush,
  },
  value: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderBottomLeftRadius: 8,
    backgroundColor: colors.accent,
  },
  change: { height: 40, paddingHorizontal: 16, justifyContent: 'center' },
  changeWords: { gap: 4 },
  button: { width: 242, height: 46, borderRadius: 23, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.6 },
  close: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  bought: {
    width: 310,
    paddingTop: 16,
    paddingBottom: 22,
    alignItems: 'center',
    gap: 6,
    borderRadius: 20,
    overflow: 'hidden',
  },
  clear: { backgroundColor: 'transparent' },
});
