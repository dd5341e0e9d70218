import { QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { ImContent } from '#/platform/im/types';
import { serverTime } from '#/utils/time_util';

/** What holds until something else is said. */
const LASTS = Infinity;
/** In seconds: whoever is asked has enough time left to think, and whoever has agreed still waits for the others. */
const [ASKED, ANSWERED] = [15, 30];
/** Was for the moment, is only read, or is told by the server when it is asked for what was missed. */
const OVER = 0;

/**
 * For how many seconds a message still has to be heard by somebody whose connection was lost when it was said. Afterwards,
 * and for whoever comes into the room later, it has no effect.
 */
export const isDueFor: Readonly<Record<Kind, number>> = {
  [Kind.joinLiveRequest]: LASTS,
  [Kind.joinLiveCancel]: LASTS,
  [Kind.responseJoinLive]: ANSWERED,
  [Kind.inviteJoinLive]: ASKED,
  [Kind.inviteJoinLiveCancel]: OVER,
  [Kind.responseToInvite]: OVER,
  [Kind.joinChatRoom]: OVER,
  [Kind.leaveChatRoom]: OVER,
  [Kind.sendGift]: OVER,
  [Kind.kickOffLive]: OVER, // see `#endsOwnStream`
  [Kind.muteLive]: LASTS,
  [Kind.startPublish]: OVER,
  [Kind.stopPublish]: OVER,
  [Kind.closeLiveRoom]: LASTS,
  [Kind.changeLiveRoomInfo]: OVER,
  [Kind.forbidUser]: OVER,
  [Kind.kickOutRoom]: LASTS,
  [Kind.joinHostGroup]: OVER,
  [Kind.refreshHostInfo]: LASTS,
  [Kind.refreshUserInfo]: OVER,
  [Kind.lottery]: OVER,
  [Kind.treasureBox]: OVER,
  [Kind.shareReward]: OVER,
  [Kind.recharge]: OVER,
  [Kind.userDataChanged]: OVER,
  [Kind.sendFacialAnimation]: OVER,
  [Kind.requestToConvertPrivate]: ASKED,
  [Kind.responseToConvertPrivate]: ANSWERED,
  [Kind.cancelConvertPrivate]: ANSWERED,
  [Kind.convertToPrivate]: ANSWERED,
  [Kind.sendRedPackets]: OVER,
  [Kind.wishListStatusChanged]: LASTS,
  [Kind.userActivityResult]: OVER,
  [Kind.changeRoomScene]: OVER,
  [Kind.receiveGiftRankStatusChanged]: LASTS,
  [Kind.openAngelRoom]: OVER,
  [Kind.finishAngelRoom]: OVER,
  [Kind.sendGiftRankStatusChanged]: OVER,
  [Kind.receptionNewBie]: OVER,
  [Kind.notice]: OVER,
  [Kind.hostCompleteTask]: OVER,
  [Kind.enterCorner]: OVER,
  [Kind.scrawlGift]: OVER,
  [Kind.renewSuccessByNewBie]: LASTS,
  [Kind.changeAuctionInfo]: OVER,
  [Kind.requestUserChange]: OVER,
  [Kind.liveRoomActivityMessage]: OVER,
  [Kind.conversionToPrivate]: LASTS,
  [Kind.auctionReward]: OVER,
  [Kind.liveRoomRefreshH5]: ANSWERED,
  [Kind.hotPushCard]: OVER,
  [Kind.hotPushCardFinished]: LASTS,
  [Kind.activeMedal]: OVER,
  [Kind.changeChatRoomInfo]: OVER,
  [Kind.soundEmoji]: OVER,
  [Kind.newRequestToConvertPrivate]: ASKED,
  [Kind.newResponseToConvertPrivate]: ANSWERED,
  [Kind.newCancelConvertPrivate]: ANSWERED,
  [Kind.newConvertToPrivate]: ANSWERED,
  [Kind.orderBidding]: OVER,
  [Kind.roomRichMessage]: OVER,
  [Kind.liveSayLoveTask]: LASTS,
  [Kind.twoYearsPK]: OVER,
  [Kind.requestToConvertRoomCompany]: ASKED,
  [Kind.responseToConvertRoomCompany]: ANSWERED,
  [Kind.companyRoomGiftRecord]: LASTS,
  [Kind.requestToCarryToRoomCompany]: ASKED,
  [Kind.responseToCarryToRoomCompany]: ANSWERED,
};

/** Means somebody on the mic, who isn't there before the streams are back. Whoever has to leave the room does so at once. */
export const needsSeats = (kind: Kind) => isDueFor[kind] > 0 && ![Kind.closeLiveRoom, Kind.kickOutRoom].includes(kind);

/** Whoever asks others to leave the room with him waits for their answers, and only for so long. */
const LEAVING: readonly unknown[] = [
  Kind.requestToConvertPrivate,
  Kind.newRequestToConvertPrivate,
  Kind.requestToConvertRoomCompany,
  Kind.requestToCarryToRoomCompany,
];

/** A broken line has held it up for too long: nobody waits for an answer any more. `since`: in milliseconds. */
export const isGivenUp = (content: ImContent, since: number) =>
  content instanceof QvRoomCtrlMessage && LEAVING.includes(content.ctrl) && serverTime() - since > ASKED * 1000;
