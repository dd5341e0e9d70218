/*
 * Answers what members do inside a club: roles, invitations, the chest, rankings, notices and
 * silencing. A club's "members" maps each user id to a role number, where 0 is a plain member, and
 * most of the rules here compare those numbers. Requests that manage a club find it through
 * managedClubOf(), the others through clubOf(). checkPortrait() is shared with the requests for
 * applying to a club.
 */
import { Kind } from '../im/messages';
import { refuse } from '../refusal';
import { openChest } from '../world/club_chests';
import { clubRecord, join, tip, wasHere } from '../world/clubs';
import type { Answers, Ask } from './answers';
import { personOf } from './people';
import { clubOf, clubsOf, managedClubOf } from './wanted_club';

/**
 * A rolling span of seven days back from now, not a calendar week.
 */
const WEEK = 7 * 86_400_000;
const TOP = 10;

/** What members do in their club. Three families of requests share the clubs. */
export const cornerAnswers: Answers = {
  'GET /api/group/group_role': (ask) => ({
    list: [...clubOf(ask).members].filter(([, role]) => role).map(([uid, group_role]) => ({ uid, group_role })),
  }),

  'GET /api/group/get_notice_switch': ({ me, world }) => ({ notice_switch: world.clubNoticesOff.has(me.id) ? 2 : 1 }),
  'POST /api/group/notice_switch': ({ me, params, world }) => {
    // The set holds those who switched notices off, so a user who never chose gets them. Any value
    // other than 2 switches them on again.
    if (params.int('notice_switch') === 2) world.clubNoticesOff.add(me.id);
    else world.clubNoticesOff.delete(me.id);
  },

  'POST /api/corner/manager/invite': (ask) => {
    const club = clubOf(ask, 'corner_id');
    // An invitation counts only while the inviter has a role. Someone who left the club and a
    // plain member with role 0 both make it void.
    if (!club.members.get(ask.params.int('manager_uid'))) throw refuse(1406, '邀请已失效');
    checkPortrait(ask);
    join(ask.world, club, ask.me.id);
  },
  /** For the page about the chest. */
  'POST /api/corner/chest': (ask) => openChest(ask.world, clubOf(ask), ask.me.id),
  'POST /api/corner/join': (ask) => join(ask.world, clubOf(ask), ask.me.id),

  'POST /api/corner/get_keep_alive': (ask) => {
    const members = [...clubOf(ask).members.keys()].flatMap((uid) => ask.world.people.get(uid) ?? []);
    // The share is taken of the members who have a record, as the others were dropped above. 3 of
    // 8 give 37.5, shown as 38%.
    return { keep_alive: `${Math.round((members.filter(wasHere).length / members.length) * 100)}%` };
  },

  /** The women (0) or men (1) of the club who got the most presents this week. */
  'GET /api/corner/rank': (ask) => {
    const { people, presents } = ask.world;
    // The sum starts at 0, so members without presents are ranked too, at the end.
    const worth = (uid: number) =>
      presents.givers(uid, Date.now() - WEEK).reduce((sum, { diamond }) => sum + diamond, 0);
    const members = [...clubOf(ask).members.keys()].flatMap((uid) => people.get(uid) ?? []);
    // "pos" is one less than the gender number: 0 selects gender 1 and 1 selects gender 2.
    const wanted = members.filter(({ gender }) => gender === ask.params.int('pos') + 1);
    // Each worth is worked out once here, not again for each comparison of the sort.
    const ranked = wanted.map(({ id, nick, portrait }) => ({ id, nick, thumb: portrait, diamond: worth(id) }));
    return { list: ranked.sort((a, b) => b.diamond - a.diamond).slice(0, TOP) };
  },

  'POST /api/corner/get_corner_info': (ask) => clubRecord(ask.world, clubOf(ask), ask.user),

  'POST /api/corner/set_role': (ask) => {
    const club = managedClubOf(ask, 'gid', 2);
    const { id } = personOf(ask.world, ask.params.int('target_uid'));
    // The owner's role cannot be changed, whoever asks.
    if (!club.members.has(id) || id === club.owner) throw refuse(1407, '该用户不是成员');
    // Only the roles 0 and 1 can be given here; any other number makes a plain member.
    club.members.set(id, ask.params.int('group_role') === 1 ? 1 : 0);
  },

  'POST /api/group/gag': (ask) => {
    const { params, world } = ask;
    const club = managedClubOf(ask);
    const uid = params.int('target_uid');
    // The role has to be strictly higher, so managers of equal rank cannot silence each other, nor
    // can anyone silence themselves. Someone who is not a member counts as 0.
    if ((club.members.get(uid) ?? 0) >= (club.members.get(ask.me.id) ?? 0)) throw refuse(1402, '没有权限');
    const isSilenced = params.text('op_type') === 'add';
    // 10 minutes become 600,000 milliseconds. Lifting the silence passes 0, whatever "minute"
    // says, and sends no tip.
    world.messages.silence(Kind.Group, String(club.gid), uid, isSilenced ? params.int('minute') * 60_000 : 0);
    if (isSilenced) tip(world, club, uid, `你已被禁言${params.text('msg')}`);
  },

  'GET /api/corner/guild_index': (ask) => clubsOf(ask, ({ guildHost }) => guildHost === ask.me.id),
};

/** Users need a portrait to join a club. */
export function checkPortrait({ me }: Ask) {
  // Throws instead of returning a result, so callers have to place it before the step that changes
  // the club.
  if (me.default_portrait) throw refuse(900, '上传头像就可以加入相亲吧啦');
}
