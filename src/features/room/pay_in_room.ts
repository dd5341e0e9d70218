import type { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import type { GiftOrigin, RoomGiftNotes } from '#/api/gift_action';
import { isMap } from '#/base/record';
import { trackHostGift } from '#/control/track/track_auction';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { noMoney, paidBefore, spend } from '#/features/wallet/spend';
import { AuctionSendGiftParam, AuctionSendGiftResponse, type PlayRoomType } from '#/model/auction';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { RoomInfo } from '#/model/room';
import { type LiveRoomMusicianSingModel, type LiveRoomSongModel, paidFor } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from './room_controller';

/** Something for people in a room: a gift, a lucky draw, a drawing. */
export interface Present {
  room: RoomController;
  to: readonly UserInfo[];
  /** Names the payment, as for `spend`: the same text for the same thing. */
  what: string;
  /** For each of them, in diamonds. */
  price: number;
  /** The gift in the backpack, if it is one of these: it costs nothing. */
  fromBackpack?: GiftModel;
  origin: GiftOrigin;
  /** What is given, as the request of play rooms tells it. They have one for all presents. */
  content: AuctionSendGiftParam['content'];
  /** The request of other rooms, which have one for each kind of present. Missing for what only play rooms have. */
  requestElsewhere?: (notes: RoomGiftNotes) => Promise<ApiResponse>;
  /** The song request that it pays for. */
  song?: LiveRoomMusicianSingModel | LiveRoomSongModel;
}

/** Every present in a room is paid for here. `reachedBy` reads the answer; `tellWhyNotGiven` shows a refusal. */
export async function payForPresent(present: Present): Promise<ApiResponse> {
  const answer = await pay(present);
  if (answer.errorCode === 0) countForHost(present, answer);
  return answer;
}

async function pay(present: Present): Promise<ApiResponse> {
  const { room, to, what, price, fromBackpack, content } = present;
  const request = () => ask(present);
  const count = to.length * (content.giftNum ?? 1);
  if (fromBackpack)
    return room.gifts.wall.pack.give(what, fromBackpack, count, request, (given) => hasReachedAll(given, room));
  const isDrawing = !!content.giftList;
  const answer = await spend(what, price * to.length, request, { isServerTrusted: isDrawing });
  return answer.errorCode === TOO_DEAR ? noMoney : answer;
}

/** Asks the server to give the present. */
function ask({ room, to, origin, content, requestElsewhere, song }: Present): Promise<ApiResponse> {
  if (!room.kind.isForPlay && requestElsewhere)
    return requestElsewhere({
      isUserOnMic: !!room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id),
      isReceiverOnMic: !!room.checkUserOnLive(to[0]?.id),
      sendExtra: song && JSON.stringify(paidFor(song)),
    });
  const { roomInfo } = room;
  const ids = to.map(({ id }) => id);
  return auctionAction.doPostSendAuctionGift(
    new AuctionSendGiftParam(gameOf(roomInfo), origin.source, origin.type, roomInfo, ids, content),
  );
}

/** Tells the statistics what the host of an auction was given. */
function countForHost({ room, to, content, price }: Present, answer: ApiResponse) {
  const { host } = room.auction?.guestController ?? {};
  if (!room.auction || !host || !to.some(({ id }) => id === host.id)) return;
  const { giftList, giftModel = AuctionSendGiftResponse.fromData(answer).treasure?.[0] } = content;
  const { recordId } = room.auction.auctionModel;
  if (giftList)
    trackHostGift(room.roomInfo, recordId, host, `(${giftList.map((part) => part.gift_id).join(', ')})`, price);
  else if (giftModel) trackHostGift(room.roomInfo, recordId, host, String(giftModel.id), giftModel.price);
}

/** Some requests answer this instead of `noMoney`. */
const TOO_DEAR = 606;

const gameOf = ({ kind, gameType }: RoomInfo) =>
  (kind.hasAuction ? 'auction' : gameType || (kind.isCall ? 'company' : undefined)) as PlayRoomType | undefined;

/** The users who have got it. The answer names the others, in a different way for each request. */
export function reachedBy(answer: ApiResponse, { room, to }: Pick<Present, 'room' | 'to'>): readonly UserInfo[] {
  const { errorCode, json, data } = answer;
  if (errorCode !== 0) return [];
  if (hasReachedAll(answer, room)) return to;
  if (room.kind.isForPlay) return AuctionSendGiftResponse.fromData(answer).sendGiftSuccessUser([...to]) ?? [];
  const results: unknown = 'send_stat' in json ? json.send_data : data;
  if (!Array.isArray(results)) return [];
  const missed = results.filter((one) => isMap(one) && one.stat === 1).map(({ touid }) => Number(touid));
  return to.filter(({ id }) => !missed.includes(id));
}

/** Whether every receiver has got it. */
export function hasReachedAll(answer: ApiResponse, { kind }: RoomController): boolean {
  const { errorCode, json } = answer;
  if (errorCode !== 0) return false;
  if (answer === paidBefore) return true;
  if (kind.isForPlay) return AuctionSendGiftResponse.fromData(answer).stat === 1;
  return ('send_stat' in json ? json.send_stat : json.stat) !== 1;
}

export interface Refused {
  /** Whether the page is still open. */
  isHere: () => boolean;
  /** Given by the heart on a seat, which shows no price. */
  isQuick?: boolean;
  /** Offers diamonds to buy. */
  sell?: (about: Pick<Refused, 'isHere'>) => unknown;
}

export function tellWhyNotGiven(
  { errorCode, errorMsg }: ApiResponse,
  { isHere, isQuick, sell = showChargeDialog }: Refused,
) {
  if (errorCode === noMoney.errorCode) {
    sell({ isHere });
    if (isQuick) showToastWidget('钻石余额不足，请充值', { duration: 3000 });
  } else if (isQuick && errorCode > 0) showToastWidget(`送礼错误：${errorCode},${errorMsg}`);
  else showToastWidget((errorCode && errorMsg) || '送礼失败');
}
