import { at, everyOf, int, num, record, text } from '#/base/record';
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

/** What a drawing costs, in diamonds. */
export const priceOf = (points: readonly ScrawlModel[]) => points.reduce((sum, { price }) => sum + price, 0);

/** A place on a screen. */
class ScrawlPlace extends record({ dx: num(0), dy: num(0) }) {}

/** A drawing that the server offers: places for gifts, in the order in which they are drawn. */
export class ScrawlTemplate extends record({
  id: at('template_id', int(0)),
  iconUrl: at('template_icon', text('')),
  coord: at(
    'template_coord',
    everyOf(() => ScrawlPlace),
  ),
}) {}

/** Templates for a screen of one size. */
export class ScrawlTemplates extends record({
  screenWidth: int(375),
  screenHeight: int(667),
  template: everyOf(() => ScrawlTemplate),
}) {}
