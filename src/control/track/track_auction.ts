import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { click, visit } from './event';

/** Where it happens, and in which round. The statistics want texts. */
const inRound = ({ liveId, roomId }: RoomInfo, round: string) => ({
  live_id: String(liveId),
  room_id: String(roomId),
  auction_id: round,
});

const now = () => String(Dadavav.instance.getServerTimestampInMilliseconds());

/** `type`: "1" taken, "2" left, "3" taken away. */
export const trackWishSeat = visit(
  'play_auction_auctioneer_live_status_change',
  (room: RoomInfo, round: string, uid: number, type: '1' | '2' | '3') => ({
    uid: String(uid),
    time: now(),
    type,
    ...inRound(room, round),
  }),
);

/** `type`: "0" taken, "1" left. */
export const trackHostSeat = visit(
  'play_auction_host_up_and_down',
  (room: RoomInfo, round: string, uid: number, type: '0' | '1') => ({
    uid: String(uid),
    time: now(),
    type,
    ...inRound(room, round),
  }),
);

/** `behavior`: 1 where somebody wanted him there. */
export const trackVipSeat = visit(
  'play_auction_vip_join_live',
  (room: RoomInfo, round: string, uid: number, behavior: number) => ({
    uid: String(uid),
    type: String(behavior),
    ...inRound(room, round),
  }),
);

export const trackAuctionRules = click('play_auction_rule_click');
