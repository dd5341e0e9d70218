import { after } from './after';
import { type Gift, gifts } from './gifts';
import { userRecords } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { adminsOf, isManager } from './room_order';
import { perRoom, type Room } from './rooms';
import type { World } from './world';

/** The seats of a wish auction: the host's, the wish seat, and three for guests of honour. */
export const ROLES = ['host', 'auctioneer', 'v1', 'v2', 'v3'] as const;
export type Role = (typeof ROLES)[number];

/** What an auctioneer can offer to be to the best bidder. */
export const lots = [
  { lot: 'friend', name: '知己' },
  { lot: 'guard', name: '守护' },
  { lot: 'partner', name: '搭子' },
  { lot: 'lover', name: 'CP' },
];
/** How long that can last, in seconds. */
export const durations = [3600, 86_400, 259_200, 604_800];
/** The numbers of gifts that bidders can choose. */
export const GEARS = [1, 10, 52, 99];

/** The three gifts in one of which a lot is paid: the later the lot, the dearer. */
export function giftsOf(lot: string): Gift[] {
  const place = lots.findIndex((one) => one.lot === lot);
  const first = 3 * (Math.max(0, place) + 1);
  return gifts.all.slice(first, first + 3);
}

interface Wish {
  goods: string;
  /** In seconds. */
  expire: number;
  gift: Gift;
}

interface Auction {
  /** Number of the round, 0 before the first. */
  record: number;
  isSold: boolean;
  wish?: Wish;
  roles: Partial<Record<Role, number>>;
  /** How many gifts were given for the wish, by bidder. */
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

/** Whether the user may decide what happens in a room: its managers may, and the host of an auction. */
export const isLeader = (room: Room, uid: number) =>
  isManager(room, uid) || (room.kind === 'ROOMPLAY' && auctionOf(room).roles.host === uid);

/** The auctioneer can't leave the wish seat during a round, which nobody else could end. */
export function isBound(room: Room, uid: number): boolean {
  const { roles, wish } = auctionOf(room);
  return !!wish && roles.auctioneer === uid;
}

/** The highest first. */
export const ranked = ({ bids }: Auction) => [...bids].sort(([, a], [, b]) => b - a);

export const nameOf = (goods: string) => lots.find(({ lot }) => lot === goods)?.name ?? '';
/** The id of the round, "0" between rounds. */
export function recordId(room: Room): string {
  const { record, wish } = auctionOf(room);
  return wish ? `${room.liveId}_${record}` : '0';
}

/** The seats to which users were invited. */
export const seatOffersOf = perRoom(() => new Map<number, Role>());

/** `lit`: the bidder whose light has just gone on. */
export function auctionRecord(world: World, room: Room, lit?: number) {
  const auction = auctionOf(room);
  const { isHostLocked, isSold, notice, noticeTitle, roles, wish } = auction;
  const user = (uid = 0) => userRecords(world, [uid])[0];
  return {
    live_id: room.liveId,
    record_id: recordId(room),
    state: isSold ? 1 : 0,
    notice,
    notice_title: noticeTitle,
    lot: wish && { ...wish, goods_name: nameOf(wish.goods), gear: GEARS },
    role: {
      owner: user(room.owner),
      ...Object.fromEntries(Object.entries(roles).map(([role, uid]) => [role, user(uid)])),
      bidder: ranked(auction).flatMap(([uid, score]) =>
        userRecords(world, [uid], undefined, () => ({ score, light_level: uid === lit ? lightOf(score) : 0 })),
      ),
      host_list: userRecords(world, adminsOf(room)),
    },
    lock: { host: isHostLocked ? 1 : 0 },
  };
}

/** At these bids lights go on. */
const LIGHTS = [10, 25, 50, 100];
const lightOf = (score: number) => LIGHTS.filter((light) => score >= light).length;

/** Parts of an auction that can change, in the order of their message types. */
const CHANGES = [
  'all',
  'wish',
  'setting',
  'auctioneer',
  'bids',
  'host',
  'vips',
  'result',
  'notice',
  'hosts',
  'lock',
] as const;

export function tellAuction(world: World, room: Room, change: (typeof CHANGES)[number], more = {}, lit?: number) {
  const data = auctionRecord(world, room, lit);
  tellRoom(world, room, Ctrl.Auction, { type: CHANGES.indexOf(change), data, ...more });
}

/** A user gives gifts for the wish on offer. Once it is sold, they are no bids. */
export function bid(world: World, room: Room, uid: number, num: number) {
  const { bids, isSold } = auctionOf(room);
  if (isSold) return;
  const before = bids.get(uid) ?? 0;
  bids.set(uid, before + num);
  tellAuction(world, room, 'bids', {}, lightOf(before + num) > lightOf(before) ? uid : undefined);
}

/** A new round begins. */
export function offer(world: World, room: Room, wish: Wish) {
  const auction = auctionOf(room);
  Object.assign(auction, { record: auction.record + 1, isSold: false, bids: new Map(), wish });
  tellAuction(world, room, 'wish');
}

const THINKING = 8000;

/** A sample auctioneer offers the next wish after a while. */
function thinkOfWish(world: World, room: Room) {
  after(THINKING, () => {
    const { record, roles, wish } = auctionOf(room);
    const { lot = '' } = lots[(record + 1) % lots.length] ?? {};
    const [gift] = giftsOf(lot);
    if (wish || !gift || !roles.auctioneer || world.life.isUser(roles.auctioneer) || room.endedAt) return;
    offer(world, room, { goods: lot, expire: 86_400, gift });
  });
}

/** Ends the round. */
export function clearWish(world: World, room: Room) {
  Object.assign(auctionOf(room), { wish: undefined, isSold: false, bids: new Map() });
  thinkOfWish(world, room);
}

/** Seats a user, who gives up any other seat. */
export function seatInAuction(world: World, room: Room, uid: number, role: Role) {
  const { roles } = auctionOf(room);
  const former = (Object.keys(roles) as Role[]).find((other) => roles[other] === uid);
  if (former) delete roles[former];
  roles[role] = uid;
  seatOffersOf(room).delete(uid);
  tellAuction(world, room, former && former !== role ? 'all' : changeOf(role));
  if (role === 'auctioneer') thinkOfWish(world, room);
}

export const changeOf = (role: Role) => (role === 'auctioneer' || role === 'host' ? role : 'vips');

/** A relation between two users that a sold wish has created. */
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
