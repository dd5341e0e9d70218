/*
 * Opens, enters, leaves, edits and closes rooms, and answers questions about them. The rooms
 * themselves are kept by world.rooms; the handlers check who asks, change that state and pass on
 * news to the room. Creating and joining both end in entered(), so the app gets the same record
 * either way. Requests for an existing room mostly find it through the helpers of wanted_room,
 * which refuse when it has ended.
 */
import { refuse } from '../../refusal';
import { after } from '../../world/after';
import { announceRoom } from '../../world/headlines';
import { refundUnusedTurn } from '../../world/mic';
import { WISH_STANDS, wishOf } from '../../world/private_wishes';
import { liveInfo, roomRecord } from '../../world/records';
import { offerRewards } from '../../world/rewards';
import { Ctrl, tellRoom } from '../../world/room_messages';
import { adminsOf, takeOrderFrom } from '../../world/room_order';
import { isIn, outlivesHost, type Room, type RoomKind } from '../../world/rooms';
import type { Person, World } from '../../world/world';
import { type Answers, type Ask, always, page } from '../answers';
import { personOf, usersOf } from '../people';
import { openRoomOf, ownRoomOf, roomOf } from './wanted_room';

/** Opening, entering and leaving rooms, and what they tell about themselves. */
export const entryAnswers: Answers = {
  'POST /api/room/create_room': (ask) => {
    const { me, params, world } = ask;
    const lock = world.accounts.locks.get(me.id);
    if (lock) throw refuse(814, '您的账号已被限制开播', { unseal_info: { uid: me.id, ...lock } });
    const kind = params.text('room_type') as RoomKind;
    const owner = ownerOf(ask, kind);
    // It is the owner's role that counts, not that of the user who asks: a host can open a room
    // for a matchmaker without being one.
    if (!owner.role && kind !== 'ROOMCHAT') throw refuse(403, '成为红娘/月老后才能开播');
    // Looks at rooms of every kind, so an open chat room also stands in the way of a live one.
    const running = world.rooms.all().find((one) => one.owner === owner.id);
    if (running && params.int('recreate') !== AFRESH)
      throw refuse(1406, '你有一场直播还没有结束', liveInfo(world, me.id, running));
    // Reached only with "recreate" 2. The old room has to close before the new one opens, or the
    // owner would have two.
    if (running) world.rooms.close(running.id);
    if (params.int('sign_live_agreement')) world.agreed.add(me.id);
    const about = {
      name: params.text('room_name') || `${owner.nick}的房间`,
      game: params.text('game_type'),
      picture: params.text('room_pic') || world.covers.approved(owner.id),
    };
    // Looked up before the new room opens; afterwards the search could find the new room itself.
    const last = world.rooms.latest(kind).find((one) => one.owner === owner.id);
    const room = world.rooms.open(owner.id, kind, about, me.id);
    // Carries over the order of the owner's last room of the same kind, so somebody kicked there
    // can't get in by waiting for the next broadcast.
    if (last) takeOrderFrom(last, room);
    announceRoom(world, room);
    // Runs later, when the room may be gone; tellOfHotCards checks that again.
    if (me.role) after(HOT_CARD_COMES, () => tellOfHotCards(ask, room));
    return { room: entered(ask, room), push_times: pushesIn(room) };
  },

  'POST /api/room/join_room': (ask) => {
    const { me, world } = ask;
    // Refuses people who are shut out, which roomOf alone would not do.
    const room = openRoomOf(ask);
    world.rooms.enter(room, me.id);
    return entered(ask, room);
  },

  /** Does nothing if the user is in another room by now. */
  'POST /api/room/leave_room': ({ me, params, world }) => {
    const room = world.rooms.get(params.text('room_id'));
    // Leaving quietly does nothing for a host whose room can't go on without them; such a room has
    // to be closed instead.
    if (!room || !isIn(room, me.id) || (room.owner === me.id && !outlivesHost(room))) return;
    refundUnusedTurn(room, me.id);
    world.rooms.leave(me.id);
  },

  /** Can be repeated. */
  'POST /api/room/close_room': (ask) => {
    const { endedAt, owner } = ask.world.rooms.live(ask.params.text('live_id')) ?? {};
    // A repeated request ends here. Further down, ownRoomOf would refuse the ended room with 1001,
    // and rewards would be offered again.
    if (endedAt && owner === ask.me.id) return;
    const room = ownRoomOf(ask);
    offerRewards(ask.world, ask.me.id);
    ask.world.rooms.close(room.id);
  },

  'POST /api/room/liveinfo': (ask) => roomRecord(ask.world, roomOf(ask), ask.user),
  'POST /api/room/base_info': (ask) => roomRecord(ask.world, roomOf(ask), ask.user),

  'POST /api/room/edit_room': (ask) => {
    const room = ownRoomOf(ask);
    // The present name and notice serve as fallbacks, so an edit can bring just one of them.
    room.name = ask.params.text('room_name', room.name);
    room.notice = ask.params.text('notice', room.notice);
    const scene = ask.params.int('scene_flag');
    // 0 leaves the scene as it is and tells nobody; 1 starts the birthday and any other number
    // ends it.
    if (!scene) return;
    room.isBirthday = scene === BIRTHDAY;
    tellRoom(ask.world, room, Ctrl.Scene, { scene: room.isBirthday ? 1 : 0 });
  },

  'POST /api/room/audience_list': (ask) => {
    const { items } = page([...roomOf(ask).audience], ask.params.int('start'), ask.params.int('size', 30));
    return { users: usersOf(ask, items) };
  },

  'POST /api/room/room_cover/info': ({ me, world }) => {
    const { picture, approved, isInReview } = world.covers.get(me.id);
    return { room_pic: picture, origin_room_pic: approved, audit_state: isInReview ? 1 : 0 };
  },

  'POST /api/room/upload/room_cover': ({ me, params, world }) => {
    world.covers.set(me.id, params.text('cover'));
  },

  /** Status 1 asks for a private room, any other takes that back. "flag" 1: another guest is asking already. */
  'POST /api/room/transform_room': (ask) => {
    const { me, params, world } = ask;
    const room = world.rooms.live(params.text('live_id'));
    const wish = room && wishOf(room);
    if (!wish) return;
    // A user's own wish never counts as taken, so asking again renews its time. Somebody else's
    // blocks only while it is younger than WISH_STANDS.
    const isTaken = wish.uid !== me.id && Date.now() - wish.since < WISH_STANDS;
    if (params.int('status') !== 1) wish.since = 0;
    else if (!isTaken) Object.assign(wish, { uid: me.id, since: Date.now() });
    return { flag: params.int('status') === 1 && isTaken ? 1 : 0 };
  },

  'GET /api/room/live/agreement_status': ({ user, world }) => ({ status: world.agreed.has(user?.id ?? 0) ? 1 : 0 }),

  'GET /api/room/room_exist': ({ me, params, world }) => {
    const room = world.rooms.all(params.text('room_type') as RoomKind).find(({ owner }) => owner === me.id);
    return room
      ? { exist: true, room_id: room.id, live_id: room.liveId, room_type: room.kind, owner: room.owner }
      : { exist: false };
  },

  'GET /api/room/free_private_time': always({ num: 1 }),
  'POST /api/room/invite/scene_sync': always(),
  'GET /api/crm/popup': always({ is_popup: false, img: '', url: '' }),
  /** In yuan, by what the host was given during the present broadcast. */
  'GET /api/user/activity/chinese_new_year/redbag_info': ({ me, world }) => {
    // Outside a room there is no start time to pass on.
    const givers = world.presents.givers(me.id, world.rooms.with(me.id)?.startedAt);
    // Sums over all givers, also those whom the list below drops because they have no nick or are
    // past the third place.
    const diamonds = givers.reduce((sum, { diamond }) => sum + diamond, 0);
    const list = givers.flatMap(({ uid, num }) => {
      const { nick, portrait } = world.people.get(uid) ?? {};
      return nick ? [{ nick, portrait, score: num }] : [];
    });
    // A hundred diamonds make one yuan: 250 give 2.5.
    return { reward: diamonds / 100, list: list.slice(0, 3) };
  },
};

/** The owner of the new room: the user, or an owner who has made the user a host. */
function ownerOf({ me, params, world }: Ask, kind: RoomKind): Person {
  // A missing or zero owner means the user.
  const uid = params.int('owner') || me.id;
  // The rights come from the owner's latest room of this kind. If there has been none, nobody else
  // can open one for that owner.
  const last = world.rooms.latest(kind).find(({ owner }) => owner === uid);
  if (uid !== me.id && !(last && adminsOf(last).has(me.id))) throw refuse(403, '只有房主和主持人可以开启房间');
  return personOf(world, uid);
}

/** The value of "scene_flag" for it; 2 ends it. */
const BIRTHDAY = 1;

/** The value of "recreate" that gives up a room which is still open. */
const AFRESH = 2;

/** Whether hosts' apps invite people by themselves. */
const isInviting = ({ config }: World) => (config.get('auto_invite') as { onoff?: number } | undefined)?.onoff !== 0;

/** The answer for a user who has just entered. */
function entered(ask: Ask, room: Room) {
  // Called after the user has entered, so that the audience and its number already include them
  // where the room counts them.
  const { me, world } = ask;
  return {
    ...roomRecord(world, room, me),
    audience: { num: room.audience.size, users: usersOf(ask, room.audience) },
    is_follow: world.follows.has(me.id, room.owner),
    is_send_invitation: room.owner === me.id && room.kind === 'LIVE' && isInviting(world) ? 1 : 0,
    action_token: `${room.id}.${me.id}`,
    push_times: pushesIn(room),
  };
}

/** How often the user can have followers told today that they are on the mic. */
const pushesIn = ({ kind }: Room) => (kind === 'ROOMCHAT' ? 3 : 0);

/**
 * In milliseconds after the room opened.
 */
const HOT_CARD_COMES = 15_000;

/** Tells a host who has hot cards what they are for. */
function tellOfHotCards({ me, world }: Ask, room: Room) {
  // Counted when the timer fires, so cards used in the meantime are not announced.
  const { length } = world.cards.hotCards(me.id);
  // Compares the room object itself: if the host has closed this room and opened another within
  // the 15 seconds, the old timer stays silent.
  if (!length || !world.rooms.all().includes(room)) return;
  tellRoom(world, room, Ctrl.HotCard, {
    content: `你有${length}张热推卡，让更多人来看你`,
    high_light: `${length}张热推卡`,
    uri: 'quelvar://com.tesmar.morva/room/embed_page?embed_page_url=/sandbox/web/hot-card&height=400',
    pictUrl: '/sandbox/icon/rocket.png',
    dismiss_second: 6000,
  });
}
