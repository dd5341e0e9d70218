import type { ApiResponse } from '#/api/api_common';
import { type GiftOrigin, giftAction } from '#/api/gift_action';
import { emiter } from '#/base/events';
import { isMap } from '#/base/record';
import type { Backpack } from '#/features/gifts/wall/backpack';
import { RoomAgent } from '#/features/room/room_agent';
import { GIVEN_BEFORE, spend } from '#/features/wallet/spend';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { sendGroupGiftCtrlMsg, sendPrivateGiftCtrlMsg } from '../send_cards';

/** A gift for the other user of a chat. */
export interface ChatPresent {
  gift: GiftModel;
  to: UserInfo;
  /** The club in whose chat it is given; none in a private chat. */
  group?: Group;
  /** Its tab on the gift panel. */
  tab: Tab;
  /** Set if the gift comes out of the user's backpack. */
  pack?: Backpack;
}

/** Pays for a gift and shows it in the chat. */
export async function giveInChat(present: ChatPresent): Promise<ApiResponse> {
  const answer = await pay(present);
  const { to, group } = present;
  const gift = answer.errorCode === 0 && (isDraw(present) ? drawnIn(answer) : present.gift);
  if (gift) await (group ? sendGroupGiftCtrlMsg(to, group, gift) : sendPrivateGiftCtrlMsg(to, gift));
  else if (answer.errorCode === 0) showToastWidget(GIVEN_BEFORE);
  if (!group) askHowClose(); // also after a lost answer: the gift may have been given
  return answer;
}

/** Milliseconds that the server needs to update the relation. */
const SETTLED = 1000;

/** Lets open chats load the relation again after a gift. */
export const askHowClose = () => void setTimeout(() => emiter.emit('get_relation_level'), SETTLED);

async function pay(present: ChatPresent): Promise<ApiResponse> {
  const { gift, to, group, tab, pack } = present;
  const send = () =>
    isDraw(present)
      ? giftAction.luckyDrawInChat(to, gift.luckyCategory, group, micStates(to))
      : giftAction.sendGiftInChat(to, gift, originOf(tab, group), group);
  const what = `gift ${gift.id} ${gift.giftExpire} to ${to.id} in chat ${group?.gid ?? ''}`;
  return pack ? pack.give(what, gift, 1, send) : spend(what, gift.price, send, { isServerTrusted: true });
}

/** The chat can be open over a room. */
const micStates = (to: UserInfo) => ({
  isUserOnMic: !!RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id),
  isReceiverOnMic: !!RoomAgent.checkUserOnLiveInRoom(to.id),
});

function originOf(tab: Tab, group: Group | undefined): GiftOrigin {
  if (tab === Tab.bag) return { type: 5, source: 1 };
  if (tab === Tab.vip) return { type: 7, source: 0 };
  if (tab === Tab.noble) return { type: 8, source: 0 };
  return { type: group ? 3 : 4, source: 0 };
}

/** A lucky box. Out of the backpack it is given like any other gift. */
export const isDraw = ({ gift, tab }: ChatPresent) => gift.luckyGift === 1 && tab === Tab.normal;

/** Undefined if the answer was lost and only the balance shows that it was paid. */
const drawnIn = ({ data }: ApiResponse): GiftModel | undefined =>
  readEach(isMap(data) ? data.treasure : data, GiftModel)[0];
