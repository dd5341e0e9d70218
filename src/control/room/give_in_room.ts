import { giftAction } from '#/api/gift_action';
import { showChargeDialog } from '#/components/dialog/charge_prompts';
import { payAdapter } from '#/control/wallet/pay_adapter';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from './room_controller';
import { tellOfGift } from './tell_of_gift';

const NO_MONEY = 303;

/**
 * Pays for a gift to somebody in a room, and lets the room see it. Where it isn't given, the user learns why; with one
 * that is still 'unpaid' he can try again.
 */
export async function giveInRoom(
  room: RoomController,
  user: UserInfo,
  gift: GiftModel,
): Promise<'given' | 'unpaid' | 'refused'> {
  const isTooDear = () => gift.price > (payAdapter.balance?.diamond.num ?? 0);
  if (isTooDear()) await payAdapter.getMyBalance();
  if (!payAdapter.balance) {
    showToastWidget('获取钻石余额失败');
    return 'unpaid';
  }
  if (isTooDear()) return offerDiamonds();
  const onMic = {
    isUser: !!room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id),
    isReceiver: !!room.checkUserOnLive(user.id),
  };
  const answer = await giftAction.sendGiftToUsersInRoom([user], gift, room.roomInfo, onMic);
  const { errorCode, errorMsg } = answer;
  if (errorCode === NO_MONEY) return offerDiamonds();
  if (errorCode !== 0 || hasMissed(answer)) {
    showToastWidget((errorCode && errorMsg) || '送礼失败!');
    return 'refused';
  }
  void payAdapter.getMyBalance();
  if (room.isRegistered) tellOfGift(room, user, gift);
  return 'given';
}

function offerDiamonds() {
  showChargeDialog();
  return 'unpaid' as const;
}

/** With the 1 at its top, the answer lists whom the gift has reached. */
function hasMissed({ json, data }: { json: { stat?: unknown }; data?: unknown }): boolean {
  const reached = (one: { stat?: unknown } | null) => one?.stat !== 1;
  return json.stat === 1 && !(Array.isArray(data) && data.every(reached));
}
