import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { click, visit } from './event';

/** The statistics want texts, "null" for what is missing. */
const asText = (value: unknown) => String(value ?? null);

/** Where it happens, and in which round. */
const inRound = ({ liveId, roomId }: RoomInfo, round: string) => ({
  live_id: asText(liveId),
  room_id: asText(roomId),
  auction_id: round,
});

const now = () => String(Dadavav.instance.getServerTimestampInMilliseconds());

/** The host has been given something. `gift`: its id, or those of several; `diamonds`: what it is worth. */
export const trackHostGift = visit(
  'play_auction_host_gift',
  (room: RoomInfo, round: string, host: UserInfo, gift: string, diamonds: number) => ({
    host_uid: String(host.id),
    host_name: host.nick,
    host_gift_id: gift,
    ...inRound(room, round),
    host_giftdiamond_all: String(diamonds),
  }),
);

const WISH_SEAT = { taken: '1', left: '2', takenAway: '3' };
const HOST_SEAT = { taken: '0', left: '1' };

export const trackWishSeat = visit(
  'play_auction_auctioneer_live_status_change',
  (room: RoomInfo, round: string, uid: number, change: keyof typeof WISH_SEAT) => ({
    uid: String(uid),
    time: now(),
    type: WISH_SEAT[change],
    ...inRound(room, round),
  }),
);

export const trackHostSeat = visit(
  'play_auction_host_up_and_down',
  (room: RoomInfo, round: string, uid: number, change: keyof typeof HOST_SEAT) => ({
    uid: String(uid),
    time: now(),
    type: HOST_SEAT[change],
    ...inRound(room, round),
  }),
);

/** `behavior`: 1 for a user who was invited or accepted. */
export const trackVipSeat = visit(
  'play_auction_vip_join_live',
  (room: RoomInfo, round: string, uid: number, behavior: number) => ({
    uid: String(uid),
    type: String(behavior),
    ...inRound(room, round),
  }),
);

export const trackAuctionRules = click('play_auction_rule_click');
export const trackNotice = click('room_notice_click');

/** A wish on offer and its auctioneer. */
export interface Offer {
  auctioneer?: UserInfo;
  goods?: string;
  expire: number;
  gift?: GiftModel;
}

const wishOf = ({ goods, expire, gift }: Offer) => ({
  goods: asText(goods),
  time: String(expire),
  auction_gift_id: asText(gift?.id),
  gift_price: asText(gift?.price),
});

const bidOf = ({ id, nick, score }: UserInfo) => `{uid: ${id}, name: ${nick}, num: ${score}}`;

/** `bidders`: the best first. */
export const trackSold = click(
  'play_auction_click_vol',
  (room: RoomInfo, round: string, offer: Offer, bidders: readonly UserInfo[]) => ({
    ...inRound(room, round),
    auctioneer_id: asText(offer.auctioneer?.id),
    auctioneer_name: asText(offer.auctioneer?.nick),
    ...wishOf(offer),
    bidder: `[${bidders.map(bidOf).join(', ')}]`,
  }),
);

/** `condition`: "0" passed in, "1" cancelled in the dialog. */
export const trackPassedIn = click(
  'play_auction_click_pass_in',
  (room: RoomInfo, round: string, offer: Offer, condition: '0' | '1') => ({
    condition,
    ...inRound(room, round),
    uid: asText(offer.auctioneer?.id),
    name: asText(offer.auctioneer?.nick),
    ...wishOf(offer),
  }),
);

const byMe = (room: RoomInfo, round: string) => ({
  uid: asText(Dadavav.instance.currentLogonUser?.id),
  time: now(),
  ...inRound(room, round),
});

export const trackFinished = visit('play_auction_finish', byMe);
export const trackWishSet = visit('play_auction_set_info_success', byMe);

const inPieces = (num: number) => ({ num: String(num) });

export const trackJoinAuction = click('play_auction_join');
export const trackBid = click('play_auction_send_gift_success', inPieces);
export const trackOwnCount = click('play_auction_click_diy_gift');
export const trackOwnCountBid = click('play_auction_send_diy_gift_success', inPieces);
