/*
 * Answers the requests for finding, founding and editing clubs, and handles the applications to
 * join them. An application is an entry in the club's "applicants", a map from user id to the time
 * of applying in milliseconds. It is made by a user, listed and counted for the club, and ended by
 * update_apply. Times leave in whole seconds, and query_count compares in the same unit.
 */
import { refuse } from '../refusal';
import { apply, checkFounder, editClub, found, join } from '../world/clubs';
import { type Answers, type Ask, page } from './answers';
import { checkPortrait } from './corner_action';
import { basesOf } from './people';
import { clubOf, clubsOf, managedClubOf } from './wanted_club';

const APPROVED = 1;

/** Finding, founding and joining clubs. */
export const blindBarAnswers: Answers = {
  'POST /api/corner/my_corner': (ask) => {
    // Without "other_uid" the user's own clubs are listed.
    const uid = ask.params.int('other_uid') || ask.me.id;
    return clubsOf(ask, ({ members }) => members.has(uid));
  },
  'POST /api/corner/follow_corner': (ask) => {
    const { list, ...rest } = clubsOf(ask, ({ owner }) => ask.world.follows.has(ask.me.id, owner));
    return { ...rest, list: list.map((club) => ({ ...club, relation_desc: '你关注了吧主' })) };
  },
  'POST /api/corner/my_recommend': (ask) =>
    clubsOf(ask, ({ members, name }) => name !== '' && !members.has(ask.user?.id ?? 0)),

  'GET /api/corner/create_check': ({ me, world }) => checkFounder(world, me),
  'POST /api/corner/create': (ask) => ({ gid: found(ask.world, ask.me, profileIn(ask)).gid }),
  'POST /api/corner/update': (ask) => editClub(managedClubOf(ask, 'gid', 2), profileIn(ask)),

  'POST /api/corner/apply/join': (ask) => {
    // Has to come first: it throws when the portrait is missing, and then no application is made.
    checkPortrait(ask);
    apply(ask.world, clubOf(ask), ask.me.id);
  },

  /** "page" is where the list goes on. */
  'GET /api/corner/apply/list': (ask) => {
    const { applicants } = managedClubOf(ask);
    const { items, hasMore } = page([...applicants.keys()], ask.params.int('page'), 20);
    const list = basesOf(ask.world, items, ({ id }) => ({ apply_time: inSeconds(applicants.get(id)) }));
    return { list, has_more: hasMore };
  },

  'POST /api/corner/update_apply': (ask) => {
    const club = managedClubOf(ask, 'corner_id');
    // Applications that were settled in the meantime are passed over. Of three ids with one still
    // waiting, that one is handled; the request is refused only when none is left.
    const waiting = ask.params.ids('ul').filter((uid) => club.applicants.has(uid));
    if (!waiting.length) throw refuse(1409, '其他管理员已处理过该申请');
    // "waiting" is an array of its own, so entries can be deleted from the map during the loop.
    // Any state other than APPROVED turns the application down.
    for (const uid of waiting)
      if (ask.params.int('state') === APPROVED) join(ask.world, club, uid);
      else club.applicants.delete(uid);
  },

  'POST /api/corner/query_count': (ask) => {
    const times = [...clubOf(ask, 'corner_id').applicants.values()];
    // Both sides are whole seconds and the comparison is strict. With "apply_time" 100, an
    // application made at 100.9 seconds is not counted and one made at 101 is, so the newest
    // listed application does not count as new.
    return { count: times.filter((time) => inSeconds(time) > ask.params.int('apply_time')).length };
  },

  /** The club that a user owns. "audit" 1: it has passed the review. */
  'GET /api/corner/is_member': (ask) => {
    const wanted = ask.params.int('owner') || ask.me.id;
    const club = ask.world.clubs.find(({ owner }) => owner === wanted);
    // A user without a club gets no data at all. "audit" follows from the name alone: it is 0 as
    // long as the club's name is empty.
    return club && { gid: club.gid, audit: club.name ? 1 : 0 };
  },
};

/**
 * Founding and editing share this check, and it throws before found() or editClub() is called. A
 * name of exactly 10 passes. The length counts UTF-16 units, so most emoji take two or more.
 */
function profileIn({ params }: Ask) {
  const profile = { name: params.text('name'), portrait: params.text('portrait'), desc: params.text('desc') };
  if (!profile.name || profile.name.length > 10) throw refuse(1408, '相亲吧名称不能为空或超过10个字');
  return profile;
}

/**
 * A missing time counts as 0. 1999 milliseconds give 1.
 */
const inSeconds = (ms = 0) => Math.floor(ms / 1000);
