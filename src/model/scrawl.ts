import type { UserInfo } from './user';

/** One gift of a drawing, and where it stands on the sender's screen. */
export interface ScrawlModel {
  dx: number;
  dy: number;
  giftId: number;
  giftIcon: string;
  /** In diamonds. */
  price: number;
}

/** A present drawn by hand: gifts laid along a line. */
export interface Scrawl {
  price: number;
  fromUser?: UserInfo;
  targetUser?: UserInfo;
  /** Size of the screen on which it was drawn. */
  screenWidth: number;
  screenHeight: number;
  points: readonly ScrawlModel[];
}
