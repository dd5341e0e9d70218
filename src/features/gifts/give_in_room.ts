import type { ApiResponse } from '#/api/api_common';
import { type GiftOrigin, giftAction } from '#/api/gift_action';
import { toastFailure } from '#/api/request';
import { here } from '#/base/navigation';
import { isMap } from '#/base/record';
import { Act } from '#/control/act';
import { type Present, payForPresent, type Refused, reachedBy, tellWhyNotGiven } from '#/features/room/pay_in_room';
import type { RoomController } from '#/features/room/room_controller';
import { GIVEN_BEFORE, noBalance, noMoney } from '#/features/wallet/spend';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { paidFor } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { randomHex } from '#/platform/random_hex';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/**
 * Gives a gift to people in a room and shows it to the room, or tells the user why it failed. Undefined while the same gift
 * is under way already.
 */
export async function giveInRoom(
  room: RoomController,
  to: readonly UserInfo[],
  gift: GiftModel,
  options: GiveOptions = {},
): Promise<Outcome | undefined> {
  const isHere = here();
  const { tab = Tab.normal, series, isQuick, tellPrivately, explain } = options;
  const present = presentOf(room, to, gift, options);
  // The next gift of a series doesn't wait for the answer to the one before.
  const isNext = isForSeries(gift, tab) && (isQuick || !!series?.count);
  const answer = await (isNext ? payForPresent(present) : payingForGift.run(present));
  if (!answer) return;
  const reached = reachedBy(answer, present);
  if (!reached.length) {
    const sell = tab === Tab.bag ? () => toastFailure(answer) : options.sell; // more diamonds wouldn't help there
    if (explain) explain(answer);
    else tellWhyNotGiven(answer, { isHere, isQuick, sell });
    return outcomeOf(answer);
  }
  if (tellPrivately) {
    for (const user of reached) tellPrivately(user, gift);
    return 'given';
  }
  if (isDraw(gift, tab)) showDrawn(room, reached, answer);
  else showGiven(room, reached, gift, to.length === 1 ? series : undefined);
  for (const user of reached) void room.profiles.updateRelationshipWithTargetUser(user.id);
  return 'given';
}

interface GiveOptions extends Pick<Present, 'song'>, Pick<Refused, 'isQuick' | 'sell'> {
  /** The tab of the gift panel. Without it, the one for ordinary gifts. */
  tab?: Tab;
  /** The series that the gift belongs to. Ignored for gifts to several users. */
  series?: GiftSeries;
  /** Tells the user about a failure, in place of the usual toast. */
  explain?: (answer: ApiResponse) => unknown;
  /** Tells the receiver, in place of the room. */
  tellPrivately?: (to: UserInfo, gift: GiftModel) => unknown;
}

/** 'unpaid': too few diamonds, or an unknown balance. 'slowed': the server asks for a pause. 'unknown': no answer. */
type Outcome = 'given' | 'unpaid' | 'slowed' | 'refused' | 'unknown';

/** Equal gifts in quick succession, which the room sees as one gift with a growing number. */
export class GiftSeries {
  readonly tag = randomHex(16);
  count = 0;
}

/** One request at a time for the same gift to the same people: a second tap on a slow network would pay twice. */
export const payingForGift = new Act(payForPresent, { to: ({ what }) => what });

/** Names a payment, as for `spend`. A gift for another song is another payment. */
export const paymentName = ({ id, giftExpire }: GiftModel, to: readonly UserInfo[], song?: Present['song']) =>
  `gift ${id} ${giftExpire} to ${to.map((user) => user.id)}${song ? ` for ${JSON.stringify(paidFor(song))}` : ''}`;

function showGiven(room: RoomController, reached: readonly UserInfo[], gift: GiftModel, common?: GiftSeries) {
  for (const user of reached) {
    const series = common ?? new GiftSeries();
    // Other apps show a lucky gift as a prize that was drawn: out of the backpack it is none.
    tellOfGift(room, user, gift.copy({ giftTag: series.tag, luckyGift: 0 }), ++series.count);
  }
}

/** Shows what the server has drawn for each receiver. The answer names nothing if the draw was paid for before. */
function showDrawn(room: RoomController, reached: readonly UserInfo[], { data }: ApiResponse) {
  const gifts = readEach(isMap(data) ? data.treasure : data, GiftModel);
  if (!gifts.length) showToastWidget(GIVEN_BEFORE);
  for (const user of reached) {
    const drawn = gifts.findLast(({ uid }) => uid === user.id);
    if (drawn) tellOfGift(room, user, drawn.copy({ giftTag: randomHex(16), luckyGift: 1 }), 1, { isFindGift: true });
  }
}

const ORIGINS: Record<Tab, GiftOrigin> = {
  [Tab.normal]: { type: 1, source: 0 },
  [Tab.bag]: { type: 5, source: 1 },
  [Tab.vip]: { type: 7, source: 0 },
  [Tab.noble]: { type: 8, source: 0 },
  [Tab.scrawl]: { type: 1, source: 0 },
};
const DRAW: GiftOrigin = { type: 6, source: 2 };

/** Whether the gift can be given again without waiting for the answer. */
export const isForSeries = (gift: GiftModel, tab: Tab) => gift.giftContinue === 1 && !isDraw(gift, tab);

/** Whether the server draws what the receivers get. A lucky gift out of the backpack is given as it is. */
export const isDraw = ({ luckyGift }: GiftModel, tab: Tab) => luckyGift === 1 && tab === Tab.normal;

function presentOf(
  room: RoomController,
  to: readonly UserInfo[],
  gift: GiftModel,
  { tab = Tab.normal, isQuick, song }: GiveOptions,
): Present {
  const { roomInfo } = room;
  const common = { room, to, song, what: paymentName(gift, to, song), price: gift.price };
  if (isDraw(gift, tab)) {
    const { luckyCategory: category } = gift;
    return {
      ...common,
      origin: DRAW,
      content: { category },
      requestElsewhere: (notes) => giftAction.luckyDrawFindGift(to, category, roomInfo, notes),
    };
  }
  const [user] = to;
  const origin = ORIGINS[tab];
  return {
    ...common,
    fromBackpack: tab === Tab.bag ? gift : undefined,
    origin,
    content: { giftModel: gift },
    requestElsewhere: (notes) =>
      isQuick && user
        ? giftAction.sendGift(user, gift, roomInfo)
        : giftAction.sendGiftToUsersInRoom(to, gift, origin, roomInfo, notes),
  };
}

const SLOWED = 801;

function outcomeOf(answer: ApiResponse): Outcome {
  if (answer === noBalance || answer.errorCode === noMoney.errorCode) return 'unpaid';
  if (answer.errorCode === SLOWED) return 'slowed';
  return answer.isUnknown ? 'unknown' : 'refused';
}

/** Shows the room what the user has given. */
export function tellOfGift(
  room: RoomController,
  to: UserInfo,
  gift: GiftModel,
  count = 1,
  { isFindGift = false } = {},
) {
  const me = Dadavav.instance.currentLogonUser;
  const event = {
    gift,
    sender: me?.nick,
    avatar: me?.portrait,
    recipient: to.nick,
    recipient_user: to,
    send_user: me,
    is_local: true,
    isFindGift,
  };
  void room.sending.sendGiftCtrlMsg(to, gift, count, { isFindGift });
  room.effects.onGiftSent(GiftAnimateData.fromGift(event, count));
}
