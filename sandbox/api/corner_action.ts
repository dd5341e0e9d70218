import { refuse } from '../refusal';
import type { Club } from '../world/clubs';
import { baseRecord, clubRecord } from '../world/records';
import { type Answers, type Ask, beside, page } from './answers';

/** Clubs, called corners and groups by the server; three families of requests ask for them. */
export const cornerAnswers: Answers = {
  'POST /api/corner/my_corner': (ask) => {
    const uid = ask.params.int('other_uid') || ask.me.id;
    return clubs(
      ask,
      ask.world.clubs.filter(({ members }) => members.has(uid)),
    );
  },

  'POST /api/corner/follow_corner': (ask) =>
    clubs(
      ask,
      ask.world.clubs.filter(({ owner }) => ask.world.follows.has(ask.me.id, owner)),
    ),

  'POST /api/corner/my_recommend': (ask) =>
    clubs(
      ask,
      ask.world.clubs.filter(({ members }) => !ask.guest || !members.has(ask.guest.id)),
    ),

  'POST /api/corner/get_corner_info': (ask) => clubRecord(ask.world, clubOf(ask), ask.guest),
  'POST /api/group/groupinfo': (ask) => clubRecord(ask.world, clubOf(ask), ask.guest),

  'POST /api/corner/apply/join': (ask) => {
    const club = clubOf(ask);
    if (!club.members.has(ask.me.id)) club.applicants.set(ask.me.id, Date.now());
  },

  'POST /api/corner/join': (ask) => {
    const club = clubOf(ask);
    if (!club.members.has(ask.me.id)) club.members.set(ask.me.id, 0);
  },

  'POST /api/group/quit': (ask) => {
    const club = clubOf(ask);
    if (club.owner === ask.me.id) throw refuse(1401, '吧主不能退出自己的相亲吧');
    club.members.delete(ask.me.id);
  },

  'POST /api/group/groupmemer': (ask) => {
    const { params, world } = ask;
    const { items, hasMore } = page([...clubOf(ask).members], params.int('start'), params.int('size', 50));
    const members = items.flatMap(([uid, group_role]) => {
      const person = world.people.get(uid);
      return person ? [{ ...baseRecord(world, person), group_role, last_login_time: person.last_login_time }] : [];
    });
    return beside({ has_more: hasMore }, members);
  },

  /** Of the club that somebody owns. */
  'POST /api/group/onlinemember': ({ params, world }) => {
    const club = world.clubs.find(({ owner }) => owner === params.int('owner'));
    const members = [...(club?.members.keys() ?? [])].flatMap((uid) => world.people.get(uid) ?? []);
    const online = members.filter(({ alinestatus }) => alinestatus === 0);
    return online.slice(0, params.int('size', 50)).map((person) => baseRecord(world, person));
  },

  /** Those above a member can remove them. */
  'POST /api/group/remove': (ask) => {
    const { members } = clubOf(ask);
    const uid = ask.params.int('ruid');
    if ((members.get(ask.me.id) ?? 0) <= (members.get(uid) ?? 0)) throw refuse(1402, '没有权限移除该成员');
    members.delete(uid);
  },

  'GET /api/group/gag_list': (ask) => ({
    list: ask.world.messages.silencedIn(3, String(clubOf(ask).gid)).map((uid) => ({ uid })),
  }),

  'GET /api/group/ismember': (ask) => {
    const role = clubOf(ask).members.get(ask.params.int('uid') || ask.me.id);
    return { member: role !== undefined, role: role ?? 0 };
  },

  'GET /api/group/group_role': (ask) => ({
    list: [...clubOf(ask).members].filter(([, role]) => role).map(([uid, group_role]) => ({ uid, group_role })),
  }),
};

function clubs({ guest, params, world }: Ask, found: Club[]) {
  const { items, hasMore } = page(found, params.int('start'), params.int('size', 20));
  return { list: items.map((club) => clubRecord(world, club, guest)), has_more: hasMore, timestamp: Date.now() };
}

function clubOf({ params, world }: Ask): Club {
  const club = world.clubs.find(({ gid }) => gid === params.int('gid'));
  if (!club) throw refuse(1400, '相亲吧不存在');
  return club;
}
