import { Dice } from './dice';
import { giftOf } from './gifts';
import { choiceOf } from './karaoke_choices';
import { cardFor, micPrice, ticketsOf } from './mic';
import type { Comment, Moment } from './moments';
import { dayOf, FIRST_NEW_ID, type Person } from './person';
import { type Room, seatOf, streamOf } from './rooms';
import { songHallOf } from './song_requests';
import type { World } from './world';

/** The server's records of what is in the world, as `me` sees them. */

type Json = Record<string, unknown>;

export function userRecord(world: World, person: Person, me?: Person): Json {
  const live = liveInfo(world, person.id);
  const moments = world.moments.list((moment) => moment.uid === person.id);
  const latest = moments[0];
  return {
    ...person,
    liveinfo: live,
    in_room_info: live,
    feed_count: moments.length,
    feed: latest && { feed_id: latest.id, uid: person.id, albums: latest.pictures },
    ...(me && {
      is_like: world.likes.has(me.id, person.id) ? 1 : 0,
      is_follow: world.follows.has(me.id, person.id) ? 1 : 0,
      is_same_city: me.location && me.location === person.location ? 1 : 0,
      is_home: me.hometown && provinceOf(me.hometown) === provinceOf(person.hometown) ? 1 : 0,
      distance: distance(me, person),
    }),
  };
}

/** The records of those users that exist, each with the fields that `more` adds. */
export const userRecords = (
  world: World,
  ids: Iterable<number>,
  me?: Person,
  more: (uid: number) => object = () => ({}),
) =>
  [...ids].flatMap((uid) => {
    const person = world.people.get(uid);
    return person ? [{ ...userRecord(world, person, me), ...more(uid) }] : [];
  });

const BASE_KEYS = [
  ['nick', 'portrait', 'portrait_frame', 'gender', 'age', 'real_age', 'role', 'role_level', 'location', 'hometown'],
  ['height', 'weight', 'education', 'profession', 'friend_locations', 'friend_ages', 'friend_heights'],
  ['friend_weights', 'friend_educations', 'friend_salaries', 'user_flag', 'is_secret', 'alinestatus', 'vip_info'],
  ['hide_info', 'face_info', 'level_info', 'noble_info'],
].flat();

/** The compact record, in which the id is "uid". */
export function baseRecord(world: World, person: Person): Json {
  const known = BASE_KEYS.filter((key) => person[key] !== undefined).map((key) => [key, person[key]]);
  return { uid: person.id, ...Object.fromEntries(known), liveinfo: liveInfo(world, person.id) };
}

/** The room in which a user is, and whether on its mic. */
export function liveInfo(world: World, uid: number, room = world.rooms.with(uid)): Json | undefined {
  if (!room) return;
  const onMic = seatOf(room, uid) !== undefined;
  return { uid, room_id: room.id, live_id: room.liveId, state: onMic ? 1 : 0, room_type: room.kind };
}

export function roomRecord(world: World, room: Room, me?: Person): Json {
  const host = world.people.get(room.owner);
  const guests = [...room.seats].filter(([seat]) => seat > 0);
  const shown = world.people.get(guests[0]?.[1] ?? room.owner);
  const review = world.covers.get(room.owner);
  const cover =
    (room.kind === 'ROOMPLAY' && review.approved) ||
    room.picture ||
    host?.portrait ||
    `/sandbox/scene/room-${room.id}.png`;
  return {
    owner: room.owner,
    room_id: room.id,
    show_id: room.id,
    room_name: room.name,
    notice: room.notice,
    room_type: room.kind,
    room_pic: cover,
    origin_room_pic: review.isInReview ? review.picture : cover,
    live_id: room.liveId,
    host_streamId: streamOf(room, room.owner),
    host_pic: host?.portrait,
    host_level: host?.level_info.level ?? 1,
    status: room.endedAt ? 0 : 1,
    creator: host && userRecord(world, host, me),
    audience: { num: room.seats.size + room.audience.size },
    show_user: { portrait: shown?.portrait ?? '', gender: shown?.gender },
    topic: room.kind === 'ROOMCHAT' ? choiceOf(room).topic?.topic : '',
    back_color: String(Number(room.id) % 4),
    game_type: room.game,
    plugin: songHallOf(room).isOn ? 'song' : '',
    follow_room: me && world.roomFollows.has(me.id, room.owner) ? 1 : 0,
    audit_state: room.kind === 'ROOMPLAY' && review.isInReview ? 1 : 0,
    link_user: Object.fromEntries(
      guests.flatMap(([seat, uid]) => {
        const guest = world.people.get(uid);
        const end_time = Math.floor((ticketsOf(room).get(uid) ?? 0) / 1000);
        return guest ? [[seat, { ...userRecord(world, guest, me), streamId: streamOf(room, uid), end_time }]] : [];
      }),
    ),
    link_money: me ? micPrice(room, me) : 0,
    link_card: me ? world.cards.linkCards(me.id, cardFor(room)) : 0,
    is_hot_room: room.hotUntil > Date.now() ? 1 : 0,
    hot_card_end_time: room.hotUntil,
    heart_beat_interval: room.kind === 'ROOM_COMPANY' ? 10 : 0,
    show_flag: showFlag(room, host),
    join_room_config: { auto_invite_flag: 1, room_user_config: giftPrompt, link_user_config: giftPrompt },
  };
}

/** Gifts that are offered to men after ten minutes in a room. */
const giftPrompt = {
  delay_duration: 600,
  count: 2,
  gift_list: [4, 9].flatMap((id) => {
    const gift = giftOf(id);
    return gift ? [{ ...gift, title: `送她${gift.name}`, desc: `${gift.price}钻石` }] : [];
  }),
};

/** Whether a birthday is celebrated, by default the host's own, and whether the host got the most gifts last week. */
function showFlag(room: Room, host?: Person) {
  const rank = host?.last_weekly_gift_rank as { receive_rank: number } | undefined;
  const { isBirthday = String(host?.birth ?? '').slice(5) === dayOf().slice(5) } = room;
  return { room_scene: isBirthday ? 1 : 0, week_star: rank?.receive_rank === 1 ? 1 : 0 };
}

export function momentRecord(world: World, moment: Moment, me?: Person): Json {
  const author = world.people.get(moment.uid);
  const liked = [...moment.likes].slice(-6).flatMap((uid) => world.people.get(uid) ?? []);
  const level = me ? relationLevel(world, me.id, moment.uid) : 0;
  return {
    feed_id: moment.id,
    feed_id_s: String(moment.id),
    type: (moment.text ? 1 : 0) + (moment.pictures.length ? 2 : 0),
    content: {
      text: moment.text,
      topic: moment.topics.flatMap((wanted) => {
        const { id, name } = world.moments.topics.find((topic) => topic.id === wanted) ?? {};
        return id ? { topic_id: id, topic_name: name, topic_code: String(id) } : [];
      }),
      attachments: moment.pictures.map((url) => ({ type: 1, data: { url, w: 800, h: 800 } })),
    },
    geoinfo: { publish_user_location: moment.location },
    create_at: Math.floor(moment.time / 1000),
    relation_level: level,
    relation: level & 64 ? '好友' : level & 32 ? '关注' : '',
    user: author && userRecord(world, author, me),
    comment: moment.comments
      .slice(-2)
      .reverse()
      .map((comment) => commentRecord(world, moment, comment, me)),
    like_list: liked.map((person) => userRecord(world, person, me)),
    like_num: moment.likes.size,
    comment_num: moment.comments.length,
    view_num: moment.likes.size * 9 + moment.visits,
    is_like: me && moment.likes.has(me.id) ? 1 : 0,
    acl_type: 0,
    stick_info: moment.sticks,
    token: `feed-${moment.id}`,
    is_show_new_member: author && author.id >= FIRST_NEW_ID ? 1 : 0,
    recommend_time: Math.floor(moment.time / 1000),
  };
}

export function commentRecord(world: World, moment: Moment, comment: Comment, me?: Person): Json {
  const author = world.people.get(comment.uid);
  const answered = moment.comments.find(({ id }) => id === comment.replyTo);
  const to = answered && world.people.get(answered.uid);
  return {
    comment_id: comment.id,
    like_num: comment.likes.size,
    is_like: me && comment.likes.has(me.id) ? 1 : 0,
    create_at: Math.floor(comment.time / 1000),
    comment_user: author && userRecord(world, author, me),
    content: {
      text: comment.text,
      reply_id: comment.replyTo,
      reply_at: to && userRecord(world, to, me),
      reply_info: to && { nick: to.nick, text: answered.text, uid: to.id },
    },
  };
}

/**
 * Bits: 1 close friends, 8 liked by `me`, 16 can get a new user's gift, 32 followed by `me`, 64 follow each other, 128
 * follows `me`.
 */
export function relationLevel(world: World, me: number, other: number): number {
  const them = world.people.get(other);
  return (
    (world.closeFriends.has(me, other) ? 1 : 0) +
    (world.likes.has(me, other) ? 8 : 0) +
    (them && world.newcomerGifts.canGive(me, them) ? 16 : 0) +
    (world.follows.has(me, other) ? 32 : 0) +
    (world.follows.mutual(me, other) ? 64 : 0) +
    (world.follows.has(other, me) ? 128 : 0)
  );
}

function distance(me: Person, other: Person): string {
  if (me.id === other.id || !me.location) return '';
  const dice = new Dice(me.id * other.id);
  if (me.location === other.location) return `${(dice.int(4, 180) / 10).toFixed(1)}km`;
  return `${provinceOf(me.location) === provinceOf(other.location) ? dice.int(30, 260) : dice.int(300, 1900)}km`;
}

const provinceOf = (place: string) => place.split('·')[0] ?? '';
