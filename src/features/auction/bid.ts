import { ApiResponse } from '#/api/api_common';
import { toastNoAnswer } from '#/api/request';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackBid } from '#/control/track/track_auction';
import { tellOfGift, whatOf } from '#/features/gifts/give_in_room';
import { hasReachedAll, payInRoom, tellWhyNot } from '#/features/room/pay_in_room';
import type { RoomController } from '#/features/room/room_controller';
import { canPay, noMoney } from '#/features/wallet/spend';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { randomHex } from '#/platform/random_hex';
import { showToastWidget } from '#/utils/toast/toast_util';

/** One bid at a time, whichever way it is made: what isn't answered yet may have emptied the bag. */
export const bidding = new Act(sendAuctionGift);

/** Of the gift on offer, as the bag has it: those that end soon come first, those without an end last. */
export const heldOf = ({ gifts: { wall } }: RoomController, { id }: GiftModel) =>
  wall.pack.gifts
    .filter((held) => held.id === id && held.giftNum > 0)
    .sort((a, b) => (a.giftExpire || Number.POSITIVE_INFINITY) - (b.giftExpire || Number.POSITIVE_INFINITY) || 0);

/** Gives the user on the wish seat so many gifts: those in the bag first, the others for diamonds. */
async function sendAuctionGift(room: RoomController, gift: GiftModel, count: number): Promise<ApiResponse | undefined> {
  const isHere = here();
  const { auction } = room;
  const to = auction?.infoController.auctioneer;
  if (!to?.id) return void showToastWidget('送礼物参数错误!');
  if (!count) return void showToastWidget('送礼个数为空!');
  const wish = auction?.onOffer;
  const isOver = () => auction?.onOffer !== wish;
  const shown = heldOf(room, gift); // the price shown to the user counts on these
  if (!(await room.gifts.wall.pack.isKnown())) return void toastNoAnswer();

  const bag = shown.length ? shown : heldOf(room, gift);
  const missing = bag.reduce((left, { giftNum }) => left - giftNum, count);
  if (bag.length && missing > 0 && !(await canPay(missing * gift.price))) return void tellWhyNot(noMoney, { isHere });

  let given = 0;
  for (const held of bag) {
    const ownCount = Math.min(count - given, held.giftNum);
    if (!ownCount || isOver()) break;
    const answer = await pay(room, to, held, ownCount, true);
    // The price shown to the user counts on his bag: what is missing there isn't paid in diamonds.
    if (!hasReachedAll(answer, room)) return void tellWhyNot(answer, { isHere });
    given += ownCount;
    tell(room, to, gift, ownCount);
  }
  if (given === count) return new ApiResponse(0);
  if (isOver()) return void showToastWidget('本轮心愿已结束'); // while the bag was asked for

  const answer = await pay(room, to, gift, count - given, false);
  if (hasReachedAll(answer, room)) {
    tell(room, to, gift, count - given);
    return answer;
  }
  if (answer.errorCode === 0) showToastWidget('送礼物失败!');
  else tellWhyNot(answer, { isHere });
}

function pay(room: RoomController, to: UserInfo, giftModel: GiftModel, giftNum: number, isHis: boolean) {
  return payInRoom({
    room,
    to: [to],
    what: `${whatOf(giftModel, [to])}, ${giftNum} times`,
    price: giftModel.price * giftNum,
    held: isHis ? giftModel : undefined,
    origin: [1, isHis ? 1 : 0],
    sent: { giftModel, giftNum },
  });
}

/** More pieces than this are shown as a combo, without their films. */
const MOST_FILMS = 99;

/** Each piece has its own film, if there is one. */
function tell(room: RoomController, to: UserInfo, gift: GiftModel, count: number) {
  trackBid(count);
  if (!room.isRegistered) return;
  const giftTag = randomHex(16);
  const hasFilm =
    gift.shouldPlaySpineAnimation ||
    gift.shouldPlayStickerAnimation ||
    (gift.shouldPlay3DAnimation && DorvZTConfigManager.instance.videoGiftPlayEnable);
  if (!hasFilm || count > MOST_FILMS) tellOfGift(room, to, gift.copy({ giftTag, giftContinue: 1 }), count);
  else for (let i = 0; i < count; i++) tellOfGift(room, to, gift.copy({ giftTag, giftContinue: 0 }));
  void room.profiles.updateRelationshipWithTargetUser(to.id);
}
