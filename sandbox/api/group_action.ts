/*
 * Answers group chat calls by reading and changing clubs in the shared world. clubOf picks the
 * club from the ask, except for the online list, which looks it up by owner. Handlers then work on
 * its members map from user id to role, and leave or remove makes the change.
 */
import { Kind } from '../im/messages';
import { refuse } from '../refusal';
import { clubRecord, leave, remove } from '../world/clubs';
import { type Answers, beside, page } from './answers';
import { basesOf } from './people';
import { clubOf } from './wanted_club';

/** Groups of the chat. All that there are belong to clubs. */
export const groupAnswers: Answers = {
  'GET /api/group/ismember': (ask) => {
    // A uid of 0 falls back to the caller. The role is compared with undefined below, so a stored
    // role of 0 still counts as membership.
    const role = clubOf(ask).members.get(ask.params.int('uid') || ask.me.id);
    return { member: role !== undefined, role: role ?? 0 };
  },

  /** Of the club that "owner" owns. */
  'POST /api/group/onlinemember': ({ params, world }) => {
    const club = world.clubs.find(({ owner }) => owner === params.int('owner'));
    // Without a club the list is empty, and ids unknown to the world drop out.
    const online = [...(club?.members.keys() ?? [])].filter((uid) => world.people.get(uid)?.alinestatus === 0);
    return basesOf(world, online.slice(0, params.int('size', 50)));
  },

  'POST /api/group/groupinfo': (ask) => clubRecord(ask.world, clubOf(ask), ask.user),

  'POST /api/group/groupmemer': (ask) => {
    const { params, world } = ask;
    const { members } = clubOf(ask);
    const { items, hasMore } = page([...members.keys()], params.int('start'), params.int('size', 50));
    return beside(
      { has_more: hasMore },
      basesOf(world, items, ({ id, last_login_time }) => ({ group_role: members.get(id), last_login_time })),
    );
  },

  /** Those above a member can remove them. */
  'POST /api/group/remove': (ask) => {
    const club = clubOf(ask);
    const uid = ask.params.int('ruid');
    const roleOf = (member: number) => club.members.get(member) ?? 0;
    // Equal roles are refused: 2 against 1 passes, 1 against 1 doesn't, so callers can't remove
    // themselves.
    if (roleOf(ask.me.id) <= roleOf(uid)) throw refuse(1402, '没有权限移除该成员');
    remove(ask.world, club, uid);
  },

  'POST /api/group/quit': (ask) => leave(ask.world, clubOf(ask), ask.me.id),

  'GET /api/group/gag_list': (ask) => ({
    list: ask.world.messages.silencedIn(Kind.Group, String(clubOf(ask).gid)).map((uid) => ({ uid })),
  }),
};
