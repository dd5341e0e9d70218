import { ApiResponse } from '#/api/api_common';
import { toastNoAnswer } from '#/api/request';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackBid } from '#/control/track/track_auction';
import { paymentName, tellOfGift } from '#/features/gifts/give_in_room';
import { hasReachedAll, payForPresent, tellWhyNotGiven } from '#/features/room/pay_in_room';
import type { RoomController } from '#/features/room/room_controller';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { randomHex } from '#/platform/random_hex';
import { showToastWidget } from '#/utils/toast/toast_util';

/** One bid at a time, whichever way it is made. */
export const bidding = new Act(sendAuctionGift);

/** Gives the auctioneer so many gifts: those in the bag first, the others for diamonds. */
async function sendAuctionGift(room: RoomController, gift: GiftModel, count: number): Promise<ApiResponse | undefined> {
  const isHere = here();
  const to = room.auction?.infoController.auctioneer;
  if (!to?.id) return void showToastWidget('送礼物参数错误!');
  if (!count) return void showToastWidget('送礼个数为空!');
  const { pack } = room.gifts.wall;
  if (pack.phase !== 'loaded' && !(await pack.load())) return void toastNoAnswer();

  let missing = count;
  for (const held of heldOf(room, gift)) {
    const giftNum = Math.min(missing, held.giftNum);
    if (!giftNum) break;
    const answer = await pay(room, to, held, giftNum, true);
    // Where the bag's gifts may have been given, or not, diamonds don't pay for them as well.
    if (!hasReachedAll(answer, room)) return void tellWhyNotGiven(answer, { isHere });
    missing -= giftNum;
    tell(room, to, gift, giftNum);
  }
  if (!missing) return new ApiResponse(0);

  const answer = await pay(room, to, gift, missing, false);
  if (hasReachedAll(answer, room)) {
    tell(room, to, gift, missing);
    return answer;
  }
  if (answer.errorCode === 0) showToastWidget('送礼物失败!');
  else tellWhyNotGiven(answer, { isHere });
}

/** The gift on offer as the bag has it, once for each expiry: what ends soon comes first, what never ends last. */
export const heldOf = ({ gifts: { wall } }: RoomController, { id }: GiftModel) =>
  wall.pack.gifts
    .filter((held) => held.id === id && held.giftNum > 0)
    .sort((a, b) => (a.giftExpire || Number.POSITIVE_INFINITY) - (b.giftExpire || Number.POSITIVE_INFINITY) || 0);

function pay(room: RoomController, to: UserInfo, giftModel: GiftModel, giftNum: number, isHeld: boolean) {
  return payForPresent({
    room,
    to: [to],
    what: `${paymentName(giftModel, [to])}, ${giftNum} times`,
    price: giftModel.price * giftNum,
    fromBackpack: isHeld ? giftModel : undefined,
    origin: { type: 1, source: isHeld ? 1 : 0 },
    content: { giftModel, giftNum },
  });
}

/** More pieces than this are shown as a combo, without their films. */
const MOST_FILMS = 99;

/** Tells the room of a bid: as a combo, or piece by piece where each has its own film. */
function tell(room: RoomController, to: UserInfo, gift: GiftModel, count: number) {
  trackBid(count);
  const giftTag = randomHex(16);
  const hasFilm =
    gift.shouldPlaySpineAnimation ||
    gift.shouldPlayStickerAnimation ||
    (gift.shouldPlay3DAnimation && DorvZTConfigManager.instance.videoGiftPlayEnable);
  if (!hasFilm || count > MOST_FILMS) tellOfGift(room, to, gift.copy({ giftTag, giftContinue: 1 }), count);
  else for (let i = 0; i < count; i++) tellOfGift(room, to, gift.copy({ giftTag, giftContinue: 0 }));
  void room.profiles.updateRelationshipWithTargetUser(to.id);
}
