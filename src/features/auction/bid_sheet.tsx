/*
 * Finds out which gift is up for auction and in which counts, then opens the sheet where the user
 * picks a count and bids. The offer comes from the auction's info controller if that has both the
 * gift and some counts, and otherwise from a request. One choice model, made for the sheet, holds
 * the picked count: the gears and the field for an own count are handed this model, and the cost
 * line and the send button read from it. Sending runs the shared bidding act with the count as it
 * stands at the tap.
 */
import { View } from 'react-native';
import { auctionAction } from '#/api/auction_action';
import { useModel, useRedraw } from '#/base/controller';
import { Logger } from '#/base/logger';
import { showSheet, whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { day, PanelLook } from '#/components/panel_look';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackJoinAuction } from '#/control/track/track_auction';
import { BalanceBar, Pill } from '#/features/gifts/wall/balance_bar';
import type { RoomController } from '#/features/room/room_controller';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { userCharge } from '#/features/wallet/user_charge';
import { AuctionGiftInfoParamModel } from '#/model/auction';
import type { GiftModel } from '#/model/gift';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { bidding } from './bid';
import { AuctionSendGiftController } from './bid_choice';
import { showCountField } from './count_field';
import { useEndWithRound } from './use_end_with_round';

interface OnOffer {
  gift: GiftModel;
  /** The numbers of gifts that the sheet offers. */
  gear: readonly number[];
}

/** Lets the user bid for the wish on offer. Two taps open it once, also while its gift is still asked for. */
const opening = new Act(async (room: RoomController) => {
  // An undefined offer ends the run here, before the tracking call, so a join is counted only when
  // the sheet is about to be shown. The run spans the wait for the offer but not the life of the
  // sheet, because showSheet isn't awaited below.
  const onOffer = await whileHere(ShowProgressHud.during(giftOnOffer(room)));
  if (!onOffer) return;
  Logger.info('auction show send gift sheet');
  trackJoinAuction();
  void showSheet(<AuctionSendGiftWidget room={room} {...onOffer} />, { full: true, dim: 0.3 });
});
export const showBidSheet = (room: RoomController) => opening.run(room);

/**
 * Gives the offer that the room already knows, or asks for it. The result is undefined if the
 * request brings nothing, and then no sheet opens.
 */
async function giftOnOffer({ auction, roomInfo }: RoomController): Promise<OnOffer | undefined> {
  // The empty object stands in for a missing auction or info controller, so that taking it apart
  // doesn't throw. The gear then defaults to an empty list, which leads on to the request.
  const { gift, gear = [] } = auction?.infoController ?? {};
  // Both parts are needed: a gift with an empty list of counts would leave the user no gear to
  // pick, so that case is asked for again too.
  if (gift && gear.length) return { gift, gear };
  const { liveId } = roomInfo;
  const about = { liveId, recordId: auction?.auctionModel.recordId, playRoomType: 'auction' } as const;
  const told = await auctionAction.doPostPlayAuctionGiftInfo(new AuctionGiftInfoParamModel(about));
  // Counts are turned into numbers, and only those above 0 stay. What isn't a number becomes NaN,
  // and NaN > 0 is false, so it drops out too: '10', '0' and 'x' leave just 10. The list can end
  // up empty, and then 自定义 is the one button in its row.
  return told && { gift: told.gift, gear: told.gear.map(Number).filter((count) => count > 0) };
}

function AuctionSendGiftWidget({ room, gift, gear }: OnOffer & { room: RoomController }) {
  // The model gets the same list, in the same order, as the row of gears below. This must stay so,
  // since selectedIndex and clickGiftPriceItem speak of positions in it and not of counts.
  const choice = useModel(() => new AuctionSendGiftController(room, gift, gear));
  // The line about the pack reads the wall's phase and shows … until that is 'loaded'. Without
  // this the dots could stay after the pack has arrived.
  useRedraw(room.gifts.wall);
  useEndWithRound(room);
  const { auctioneer } = room.auction?.infoController ?? {};
  return (
    <Panel>
      <View style={s.head}>
        <View style={s.picture}>
          <Img src={gift.icon} width={58} height={58} fit="contain" style={s.clear} />
          <Price diamonds={gift.price} />
        </View>
        <View style={s.now}>
          <Txt size={14} color={colors.muted}>
            当前出价
          </Txt>
          <Txt size={24} weight={700} color={colors.ink}>
            x {choice.count}
          </Txt>
          <Txt size={12} color={colors.faint}>
            背包剩余{room.gifts.wall.pack.phase === 'loaded' ? choice.held : '…'}个
          </Txt>
        </View>
        <Tap
          sinks
          guard
          role="button"
          hitSlop={8}
          onPress={() => showUserModal(auctioneer, room.roomInfo)}
          style={s.card}
        >
          <Txt size={14} color={colors.muted}>
            资料卡
          </Txt>
        </Tap>
      </View>
      <View style={s.gears}>
        {gear.map((count, i) => (
          <Gear
            key={count}
            words={`x ${count}`}
            diamonds={count * gift.price}
            isChosen={i === choice.selectedIndex}
            onPress={() => choice.clickGiftPriceItem(i)}
          />
        ))}
        <Gear words="自定义" onPress={() => showCountField(choice)} />
      </View>
      <Txt size={14} weight={500} color={colors.ink} style={s.cost}>
        本次需消耗钻石数量：{choice.getDiamondPirce()}
      </Txt>
      <Txt size={12} color={colors.faint} style={s.hint}>
        提示：若背包内有礼物则优先赠送背包内礼物
      </Txt>
      <PanelLook value={day}>
        <BalanceBar recharge={<Recharge />}>
          <JhButton
            guard
            text="发送"
            act={bidding}
            onPressed={() => void bidding.run(room, gift, choice.count)}
            width={78}
            style={s.send}
            size="medium"
          />
        </BalanceBar>
      </PanelLook>
    </Panel>
  );
}

interface GearProps {
  words: string;
  /**
   * What the whole gear costs. 自定义 leaves it out, as its count isn't known yet, and no price is
   * drawn. A cost of 0 would still be drawn, because the check is for undefined.
   */
  diamonds?: number;
  /**
   * Set for the gear at the model's selected index. 自定义 doesn't pass it and so keeps the look of a
   * gear that isn't chosen.
   */
  isChosen?: boolean;
  onPress: () => void;
}

/** A number of gifts to bid. */
const Gear = ({ words, diamonds, isChosen = false, onPress }: GearProps) => (
  <Tap sinks role="button" aria-pressed={isChosen} onPress={onPress} style={[s.gear, isChosen && s.chosen]}>
    <Txt size={16} weight={600} color={isChosen ? colors.accent : colors.ink}>
      {words}
    </Txt>
    {diamonds !== undefined && <Price diamonds={diamonds} color={isChosen ? colors.accent : colors.faint} />}
  </Tap>
);

/**
 * Serves for one gift under the picture and for the total of a gear: with a gift of 20 diamonds
 * the picture says 20 and the gear x 10 says 200.
 */
const Price = ({ diamonds, color = colors.muted }: { diamonds: number; color?: string }) => (
  <View style={s.price}>
    <Img src="images/diamond.png" width={12} height={12} style={s.clear} />
    <Txt size={12} color={color}>
      {diamonds}
    </Txt>
  </View>
);

/**
 * A component of its own, so that a change of userCharge redraws this pill and not the whole
 * sheet.
 */
function Recharge() {
  useRedraw(userCharge);
  // The words for a first charge need both: the user's first charge is still open, and the
  // entrance to the recharge lottery is not shown. Either way the tap opens the same dialog.
  const isOffered = userCharge.isFirstCharge && !DorvZTConfigManager.instance.isShowRechargeLotteryEntrance;
  return <Pill words={isOffered ? '首充有礼 >' : '充值 >'} onPress={() => void showChargeDialog()} />;
}

/**
 * Three gears of 107, two gaps of 9 and the padding of 18 on both sides make 321 + 18 + 36 = 375.
 * On a sheet of that width a fourth gear wraps to the next row, so a wider gear or gap would leave
 * only two in a row.
 */
const s = sheet({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 18, paddingTop: 18 },
  picture: {
    width: 88,
    height: 92,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    backgroundColor: colors.ground,
  },
  now: { flex: 1, gap: 3 },
  card: {
    alignSelf: 'flex-start',
    height: 28,
    paddingHorizontal: 12,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  gears: { flexDirection: 'row', flexWrap: 'wrap', gap: 9, paddingHorizontal: 18, paddingTop: 18 },
  gear: {
    width: 107,
    height: 60,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    backgroundColor: colors.ground,
  },
  chosen: { backgroundColor: colors.blush },
  price: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  cost: { marginTop: 16, marginHorizontal: 18 },
  hint: { marginTop: 4, marginBottom: 6, marginHorizontal: 18 },
  clear: { backgroundColor: 'transparent' },
  send: { marginLeft: 'auto' },
});
