import { type Gift, gifts } from './gifts';
import { perRoom, type Room } from './rooms';

/** The seats of a wish auction: who leads it, whose wish it is, and three guests of honour. */
export const ROLES = ['host', 'auctioneer', 'v1', 'v2', 'v3'] as const;
export type Role = (typeof ROLES)[number];

/** What bidders bid for: to be this to somebody, for a while that they pay with a gift. */
export const lots = [
  { lot: 'friend', name: '知己' },
  { lot: 'guard', name: '守护' },
  { lot: 'partner', name: '搭子' },
  { lot: 'lover', name: 'CP' },
];
export const durations = [3600, 86_400, 259_200, 604_800];
export const GEARS = [1, 10, 52, 99];

export const giftsOf = (lot: string): Gift[] => {
  const first =
    3 *
      Math.max(
        0,
        lots.findIndex((one) => one.lot === lot),
      ) +
    3;
  return gifts.all.slice(first, first + 3);
};

export interface Wish {
  goods: string;
  /** In seconds. */
  expire: number;
  gift: Gift;
}

export interface Auction {
  /** Number of the round, 0 before the first. */
  record: number;
  isSold: boolean;
  wish?: Wish;
  roles: Partial<Record<Role, number>>;
  /** Diamonds given for the wish, by bidder. */
  bids: Map<number, number>;
  notice: string;
  noticeTitle: string;
  isHostLocked: boolean;
  /** When the host called the followers together, in milliseconds. */
  calls: number[];
}

/** In sample rooms a wish is on offer. */
export const auctionOf = perRoom((room: Room): Auction => {
  const [, auctioneer, v1] = room.seats.values();
  return {
    record: auctioneer ? 1 : 0,
    isSold: false,
    wish: auctioneer ? { goods: 'guard', expire: 86_400, gift: giftsOf('guard')[0] as Gift } : undefined,
    roles: { auctioneer, v1 },
    bids: new Map(v1 ? [[v1, 52]] : []),
    notice: room.notice,
    noticeTitle: room.name,
    isHostLocked: false,
    calls: [],
  };
});

/** The highest first. */
export const ranked = ({ bids }: Auction) => [...bids].sort(([, a], [, b]) => b - a);

/** What a sold wish made of two people. */
export interface Pledge {
  id: number;
  auctioneer: number;
  bidder: number;
  goods: string;
  diamond: number;
  /** In milliseconds. */
  ends: number;
  isPublic: boolean;
}
