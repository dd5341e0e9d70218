import { refuse } from '../refusal';
import { after } from '../world/after';
import { applicantsOf } from '../world/applicants';
import {
  auctionOf,
  auctionRecord,
  bid,
  changeOf,
  clearWish,
  durations,
  GEARS,
  giftsOf,
  isBound,
  isLeader,
  lots,
  nameOf,
  offer,
  type Role,
  ranked,
  recordId,
  seatInAuction,
  seatOffersOf,
  tellAuction,
} from '../world/auctions';
import { chatConfig } from '../world/karaoke_choices';
import { chatRecord, tellChatRoom } from '../world/karaoke_rooms';
import { songsOf } from '../world/ktv_queue';
import { baseRecord, roomRecord, userRecords } from '../world/records';
import { Ctrl, tellRoom } from '../world/room_messages';
import { adminsOf, isManager } from '../world/room_order';
import type { Room } from '../world/rooms';
import type { World } from '../world/world';
import { type Answers, type Ask, page } from './answers';
import { leaveSlot, takeSlot } from './chat_room_action';
import { checkProof, give, giveDrawing, openBoxes, wantedGift } from './gift_action';
import { personOf, usersOf } from './people';
import { managedRoomOf, openRoomOf, ownRoomOf, roomOf, running } from './room/wanted_room';

const HOUR = 3_600_000;
const CALLS_A_DAY = 6;
/** The type of gifts that the server draws. */
const LUCKY = 6;

/** Rooms for play: wish auctions, and what chat rooms share with them. */
export const auctionAnswers: Answers = {
  'POST /api/play/live/info': (ask) => (isAuction(ask) ? auctionRecord : chatRecord)(ask.world, roomOf(ask)),

  'POST /api/play/config': (ask) => {
    if (!isAuction(ask)) return chatConfig();
    if (!ask.params.has('record_id')) return { lots, time_point: durations, gifts: giftsOf(lots[0]?.lot ?? '') };
    return { gift: auctionOf(roomOf(ask)).wish?.gift, gear: GEARS };
  },

  'POST /api/play/switch_gift': ({ params }) => ({ gifts: giftsOf(params.text('lot')), time_point: durations }),

  'POST /api/play/switch_game': (ask) => {
    const room = managedRoomOf(ask);
    room.game = ask.params.text('game');
    songsOf(room).queue = [];
    tellChatRoom(ask.world, room, 'all');
  },

  'POST /api/play/set_game_role': (ask) => {
    const { me, params } = ask;
    const room = roomOf(ask);
    const isNew = params.text('op') === 'add';
    const uid = params.int('uid');
    if (uid !== me.id && !isLeader(room, me.id)) throw refuse(403, '只有房主和主持人可以安排座位');
    if (isNew) openRoomOf(ask, uid);
    if (isNew && uid !== me.id && isElsewhere(ask.world, room, uid)) throw refuse(1007, 'TA正在别的房间');
    if (room.kind === 'ROOMCHAT') return isNew ? takeSlot(ask, room) : leaveSlot(ask, room);
    const role = params.text('role') as Role;
    if (!isNew && auctionOf(room).roles[role] !== uid) return;
    if (isBound(room, uid)) throw refuse(618, '本轮心愿还没有结束');
    if (isNew) return takeRole(ask, room, role);
    delete auctionOf(room).roles[role];
    tellAuction(ask.world, room, changeOf(role));
  },

  'POST /api/play/manage/lock_role': (ask) => {
    const room = ownRoomOf(ask);
    auctionOf(room).isHostLocked = ask.params.text('op') === 'add';
    tellAuction(ask.world, room, 'lock');
  },

  'POST /api/play/game_set': (ask) => {
    const { me, params, world } = ask;
    const config = params.map('auction_config');
    const room = running(world.rooms.live(String(config.live_id)));
    const auction = auctionOf(room);
    if (auction.roles.auctioneer !== me.id && !isManager(room, me.id)) throw refuse(403, '请先坐上许愿位');
    if (auction.wish) throw refuse(618, '本轮心愿还没有结束');
    const gift = giftsOf(String(config.goods)).find(({ id }) => id === config.gift_id);
    if (!gift) throw refuse(1102, '礼物已下架');
    offer(world, room, { goods: String(config.goods), expire: Number(config.expire), gift });
    return { record_id: recordId(room) };
  },

  'POST /api/play/end_game': (ask) => {
    const { live_id, op_game, record_id } = ask.params.map('auction');
    const room = running(ask.world.rooms.live(String(live_id)));
    const auction = auctionOf(room);
    if (!isLeader(room, ask.me.id)) throw refuse(403, '只有房主和主持人可以结束心愿');
    if (!auction.wish || record_id !== recordId(room)) throw refuse(619, '本轮心愿已结束');
    if (op_game === 'success') sell(ask, room);
    else if (auction.bids.size && !auction.isSold) throw refuse(620, '已经有人出价，不能流拍');
    else clearWish(ask.world, room);
    tellAuction(ask.world, room, 'result', { auction_result: { default: 1, success: 2 }[String(op_game)] ?? 3 });
    if (op_game === 'success') after(HAMMER, () => reward(ask.world, room));
  },

  'POST /api/play/send_share': (ask) => {
    const { me, params, world } = ask;
    checkProof(ask);
    const receivers = params.ids('to_user_ids');
    const list = receivers.map((touid) => ({ uid: me.id, touid, stat: 1 }));
    if (params.int('gift_type') === LUCKY) return { stat: 1, list, treasure: openBoxes(ask, receivers) };
    if (params.has('gift_list')) {
      giveDrawing(ask, receivers);
      return { stat: 1, list, treasure: [] };
    }
    const gift = wantedGift(ask);
    const num = params.int('gift_num', 1);
    if (num < 1) throw refuse(400, '参数错误：gift_num');
    const room = world.rooms.live(params.text('broadcast_id'));
    const { roles, wish } = room?.kind === 'ROOMPLAY' ? auctionOf(room) : {};
    const isBid = wish?.gift === gift && receivers.includes(roles?.auctioneer ?? 0);
    if (isBid && roles?.auctioneer === me.id) throw refuse(403, '不能为自己的心愿出价');
    give(ask, receivers, gift, num);
    if (room && isBid) bid(world, room, me.id, num);
    return { stat: 1, list, treasure: [] };
  },

  /** Type 1: the user's followers, 2: the user's bosses. */
  'POST /api/play/query_follow': (ask) => {
    const { me, params, world } = ask;
    const uid = params.int('other_uid') || me.id;
    const [own, others] =
      params.int('follow_type') === 2 ? (['auctioneer', 'bidder'] as const) : (['bidder', 'auctioneer'] as const);
    const size = params.int('size', 20);
    const found = world.pledges.filter(
      (pledge) => pledge[own] === uid && pledge.ends > Date.now() && (pledge.isPublic || uid === me.id),
    );
    const { items, hasMore } = page(found.reverse(), params.int('page') * size, size);
    const list = items.flatMap((pledge) => {
      const person = world.people.get(pledge[others]);
      const { id, diamond, goods } = pledge;
      const about = { id, diamond, goods: nameOf(goods), state: pledge.isPublic ? 1 : 0 };
      return person
        ? [{ ...baseRecord(world, person), ...about, expire: Math.floor((pledge.ends - Date.now()) / 1000) }]
        : [];
    });
    return { list, has_more: hasMore };
  },

  'POST /api/play/follow_set': ({ me, params, world }) => {
    const pledge = world.pledges.find(({ id }) => id === params.int('id'));
    if (!pledge || ![pledge.auctioneer, pledge.bidder].includes(me.id)) throw refuse(1401, '关系不存在');
    pledge.isPublic = params.int('state') === 1;
  },

  'GET /api/play/room/follow_list': (ask) => {
    const { params, world } = ask;
    const room = roomOf(ask);
    const start = params.int('last_id');
    const followers = world.roomFollows.of(room.owner);
    const { items, hasMore } = page(followers, start, params.int('size', 10));
    const list = usersOf(ask, items, (uid) => ({ is_owner: 0, is_host: adminsOf(room).has(uid) ? 1 : 0 }));
    return { list, has_more: hasMore, last_id: start + items.length, total: followers.length };
  },

  /** Also rooms that have ended, which their owner and hosts can open again. */
  'GET /api/play/room/quick_entry': ({ me, world }) => {
    const rooms = world.rooms.latest('ROOMPLAY');
    const records = (wanted: (room: Room) => boolean) =>
      rooms.filter(wanted).map((room) => roomRecord(world, room, me));
    return { owner: records(({ owner }) => owner === me.id), host: records((room) => adminsOf(room).has(me.id)) };
  },

  'POST /api/play/live/host_manager': (ask) => {
    const room = ownRoomOf(ask);
    const { id } = personOf(ask.world, ask.params.int('host_uid'));
    if (ask.params.text('op') === 'add') adminsOf(room).add(id);
    else adminsOf(room).delete(id);
    tellAuction(ask.world, room, 'hosts');
  },

  'POST /api/play/live/notice': (ask) => {
    const { params } = ask;
    const room = managedRoomOf(ask);
    room.notice = params.text('notice');
    Object.assign(auctionOf(room), { notice: room.notice, noticeTitle: params.text('title') });
    tellAuction(ask.world, room, 'notice');
  },

  'POST /api/play/room/call_together': (ask) => {
    const { world } = ask;
    const room = ownRoomOf(ask);
    const calls = today(room);
    if (calls.length >= CALLS_A_DAY) throw refuse(1501, '今日召集次数已用完');
    if ((calls.at(-1) ?? 0) > Date.now() - 3 * HOUR) throw refuse(1502, '两次召集需要间隔3小时以上');
    calls.push(Date.now());
    auctionOf(room).calls = calls;
    const content = `你关注的派对房「${room.name}」正在召集粉丝，快来看看吧`;
    for (const uid of world.roomFollows.of(room.owner)) world.messages.sendSystem(uid, 'RC:TxtMsg', { content });
  },

  'POST /api/play/room/call_together_info': (ask) => {
    const calls = today(ownRoomOf(ask));
    return { last_time: Math.floor((calls.at(-1) ?? 0) / 1000), num: CALLS_A_DAY - calls.length };
  },

  /** First those with whom the user has exchanged messages, then followed users and followers. */
  'POST /api/user/relation/recent_contact': (ask) => {
    const { me, params, world } = ask;
    const { letters, follows } = world;
    const known = new Set([...letters.by(me.id), ...letters.of(me.id), ...follows.by(me.id), ...follows.of(me.id)]);
    const { items, hasMore } = page([...known], params.int('start'), params.int('size', 20));
    return { users: usersOf(ask, items), has_more: hasMore };
  },
};

const isAuction = ({ params }: Ask) => params.text('game') === 'auction';
const isElsewhere = ({ rooms }: World, room: Room, uid: number) => (rooms.with(uid) ?? room) !== room;
const today = (room: Room) => auctionOf(room).calls.filter((time) => time > Date.now() - 24 * HOUR);

/**
 * The host's seat is for users whom the owner has made hosts. A seat of honour goes to the user who has given more in
 * this room than the one sitting there. Invited and accepted users can take any seat.
 */
function takeRole(ask: Ask, room: Room, role: Role) {
  const { me, params, world } = ask;
  const { isHostLocked, roles } = auctionOf(room);
  const { id } = personOf(world, params.int('uid'));
  const holder = roles[role];
  const isWanted = id === me.id ? seatOffersOf(room).get(id) === role : applicantsOf(room).has(id);
  if (role === 'host' && isHostLocked) throw refuse(614, '房主已锁定麦序');
  if (role.startsWith('v') && !isWanted) {
    const givers = world.presents.givers(undefined, room.startedAt);
    const givenBy = (uid?: number) => givers.find((giver) => giver.uid === uid)?.diamond ?? 0;
    const [mine, theirs] = [givenBy(id), givenBy(holder)];
    if (!mine) throw refuse(622, '在房间送出礼物，即可坐上贵宾席');
    if (holder && mine <= theirs)
      throw refuse(613, '再送出%d钻石的礼物，即可顶替TA', { diff_amount: theirs - mine + 1 });
  } else {
    if (!isWanted && !(role === 'host' && adminsOf(room).has(id))) throw refuse(403, '需要房主或主持人邀请');
    if (holder && holder !== id) throw refuse(615, '该位置已有人');
  }
  seatInAuction(world, room, id, role);
}

/** The highest bidder gets what the wish promised. */
function sell({ world }: Ask, room: Room) {
  const auction = auctionOf(room);
  const [best] = ranked(auction);
  const { auctioneer } = auction.roles;
  if (auction.isSold) throw refuse(617, '本轮心愿已达成');
  if (!best || !auction.wish || !auctioneer) throw refuse(616, '还没有人为心愿出价');
  const [bidder, num] = best;
  const { goods, expire, gift } = auction.wish;
  const ends = Date.now() + expire * 1000;
  const about = { goods, diamond: num * gift.price, ends, isPublic: true };
  world.pledges.push({ id: world.pledges.length + 1, auctioneer, bidder, ...about });
  auction.isSold = true;
}

/** Milliseconds that the animation of the hammer takes. */
const HAMMER = 4000;

function reward(world: World, room: Room) {
  const auction = auctionOf(room);
  const [[bidder] = [0]] = ranked(auction);
  const [user] = userRecords(world, [bidder]);
  const { gift } = auction.wish ?? {};
  if (user && gift && !room.endedAt)
    tellRoom(world, room, Ctrl.AuctionReward, { user, reward_name: gift.name, reward_icon: gift.icon });
}
