import { refuse } from '../refusal';
import { after, REVIEW } from './after';
import { giftOf } from './gifts';
import type { Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { baseRecord } from './records';
import type { World } from './world';

/** 2 the owner, 1 an administrator, 0 a member. */
export type Role = 0 | 1 | 2;

interface ClubProfile {
  name: string;
  desc: string;
  portrait: string;
}

export interface Club extends ClubProfile {
  gid: number;
  location: string;
  owner: number;
  /** Who heads the guild that the club belongs to, 0 for none. */
  guildHost: number;
  members: Map<number, Role>;
  /** Who wants to join, and since when. */
  applicants: Map<number, number>;
  /** The owner's changes while they are reviewed. A new club has no name until then. */
  draft?: ClubProfile;
}

const FIRST_GID = 3001;

type Row = [name: string, owner: string, location: string, desc: string];

const CLUBS: Row[] = [
  ['西湖边的单身朋友', '红娘晓月', '浙江·杭州', '周末一起散步喝茶，慢慢认识，认真交往。'],
  ['蓉城火锅相亲吧', '月老老周', '四川·成都', '先吃火锅再谈恋爱，不能吃辣的可以选鸳鸯锅。'],
  ['江城夜跑小分队', '红娘小满', '湖北·武汉', '东湖绿道五公里，跑着跑着就有话聊了。'],
  ['泉城实在人', '红娘春丽', '山东·济南', '不玩虚的，想成家的都来坐坐。'],
  ['羊城饮茶局', '月老阿诚', '广东·广州', '一盅两件，倾下偈，识个朋友先。'],
  ['冰城热炕头', '红娘雪梅', '黑龙江·哈尔滨', '天冷人暖，进来唠唠家常。'],
  ['爱看书的人不孤单', '红娘静姝', '上海·浦东新区', '每周共读一本书，也许读到同一页的就是他。'],
  ['三十加也刚刚好', '红娘佳慧', '河南·郑州', '不催不赶，遇见的时候就是最好的时候。'],
];

/** The owners of the first clubs lead a guild each. The other clubs are shared out among them. */
const GUILDS = 4;

export function sampleClubs(people: Person[]): Club[] {
  const idOf = (nick?: string) => people.find((person) => person.nick === nick)?.id ?? 0;
  return CLUBS.map(([name, ownerNick, location, desc], i) => {
    const owner = idOf(ownerNick);
    const province = location.split('·')[0] ?? '';
    const guests = people.filter((person) => !person.role);
    const near = guests.filter((person) => person.location.startsWith(province));
    const others = guests.filter((_, at) => at % CLUBS.length === i);
    const members = new Map<number, Role>([[owner, 2]]);
    for (const { id } of new Set([...near, ...others])) members.set(id, members.size === 1 ? 1 : 0);
    const gid = FIRST_GID + i;
    const portrait = `/sandbox/scene/club-${gid}.png`;
    const guildHost = idOf(CLUBS[i % GUILDS]?.[1]);
    return { gid, name, desc, portrait, location, owner, guildHost, members, applicants: new Map() };
  });
}

/** Refuses people who have a club already. */
export function checkFounder({ clubs }: World, { id }: Person) {
  if (clubs.some(({ owner }) => owner === id)) throw refuse(1403, '你已经创建过相亲吧了');
}

export function found(world: World, founder: Person, profile: ClubProfile): Club {
  checkFounder(world, founder);
  const club: Club = {
    ...{ name: '', desc: '', portrait: '' },
    gid: FIRST_GID + world.clubs.length,
    location: founder.location,
    owner: founder.id,
    guildHost: 0,
    members: new Map([[founder.id, 2]]),
    applicants: new Map(),
  };
  world.clubs.push(club);
  editClub(club, profile);
  return club;
}

/** Changes a club's name, text and picture after a review. */
export function editClub(club: Club, profile: ClubProfile) {
  club.draft = profile;
  after(REVIEW, () => {
    if (club.draft !== profile) return;
    Object.assign(club, profile);
    club.draft = undefined;
  });
}

const THINKING = 10_000;

const GROUP_CTRL = 'QV:GroupCtrlMsgPC';
/** Kinds of control messages to a whole club. */
const Told = { removed: 1, left: 2, tip: 5, joined: 8 };

export function join(world: World, club: Club, uid: number) {
  club.applicants.delete(uid);
  if (club.members.has(uid)) return;
  club.members.set(uid, 0);
  world.messages.sendGroupAndSender(club.gid, uid, GROUP_CTRL, { ctrl: Told.joined });
  giveFlowers(world, uid);
}

const FLOWER = 2;

/** Free gifts, which the member can give to others. */
export function giveFlowers(world: World, uid: number) {
  const gift = giftOf(FLOWER);
  if (gift) world.backpacks.put(uid, gift, 3);
  tellUser(world, uid, PrivateCtrl.FreeGifts, {});
}

/** Sample owners accept every applicant after a while. */
export function apply(world: World, club: Club, uid: number) {
  if (club.members.has(uid)) throw refuse(1404, '你已经是成员了');
  club.applicants.set(uid, Date.now());
  after(THINKING, () => {
    if (club.applicants.has(uid) && !world.life.isUser(club.owner)) join(world, club, uid);
  });
}

export function leave(world: World, club: Club, uid: number) {
  if (club.owner === uid) throw refuse(1401, '吧主不能退出自己的相亲吧');
  if (!club.members.has(uid)) return;
  tell(world, club, uid, { ctrl: Told.left });
  club.members.delete(uid);
}

export function remove(world: World, club: Club, uid: number) {
  tell(world, club, club.owner, { ctrl: Told.removed, target: String(uid) });
  club.members.delete(uid);
}

/** Tells one member something that the others don't see. */
export const tip = (world: World, club: Club, uid: number, content: string) =>
  tell(world, club, club.owner, { ctrl: Told.tip, extra: { content, target_user_list: [uid] } });

const tell = (world: World, { gid }: Club, from: number, body: object) =>
  world.messages.sendGroup(gid, from, GROUP_CTRL, body);

/** The room to which apps announce that a member has come. No app joins it. */
export const entryRoomOf = ({ gid }: Club) => `entries_${gid}`;

export function clubRecord(world: World, club: Club, me?: Person): Record<string, unknown> {
  const { draft, location, members } = club;
  const owner = world.people.get(club.owner);
  const people = [...members.keys()].flatMap((uid) => world.people.get(uid) ?? []);
  const state = me && members.has(me.id) ? 1 : me && club.applicants.has(me.id) ? 2 : 0;
  const [audit, status] = [draft ?? club, draft ? 1 : 0];
  return {
    gid: club.gid,
    gname: club.name,
    gname_audit: audit.name,
    gname_audit_status: status,
    count: members.size,
    portrait: club.portrait,
    portrait_audit: audit.portrait,
    portrait_audit_status: status,
    group_desc: club.desc,
    group_desc_audit: audit.desc,
    group_desc_audit_status: status,
    owner: owner && baseRecord(world, owner),
    female_num: people.filter(({ gender }) => gender === 1).length,
    active_user_num: people.filter(wasHere).length,
    join_flag: state,
    location,
    corner_id: String(club.gid),
    room_id: entryRoomOf(club),
    guild_host: club.guildHost,
    apply_status: state === 2 ? 1 : 0,
    label: location ? [{ label_type: 1, label_name: location.split('·')[0] }] : [],
    level: { level: 3, score: 320, next_score: 500, decr_score: 200, max_level: 10 },
    age_tag: '25-40岁',
  };
}

/** Whether a person was online in the last 24 hours. */
export const wasHere = ({ last_login_time }: Person) => Date.now() - last_login_time < 86_400_000;
