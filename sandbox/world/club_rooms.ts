import { after } from './after';
import { fillChest } from './club_chests';
import { type Club, entryRoomOf, giveFlowers, remove } from './clubs';
import { crowd } from './crowd';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

const ENTER = 41;
/** The same among the control messages to a club. */
const ENTERED = 7;

/** Tells the other members that one has entered the club. */
export function announceEntry({ clubs, messages }: World, roomId: string, from: number, ctrl: number) {
  const club = clubs.find((one) => entryRoomOf(one) === roomId);
  if (ctrl === ENTER && club?.members.has(from))
    messages.sendGroup(club.gid, from, 'QV:GroupCtrlMsg', { ctrl: ENTERED });
}

const TALK = [
  '周末有人一起喝茶吗？',
  '刚下班，来报个到',
  '新来的朋友介绍一下自己吧',
  '今天的晚霞好美，你们那边看到了吗',
  '有没有喜欢爬山的，约一个？',
  '昨天聊得很开心，谢谢大家',
  '认真找对象，慢慢了解',
  '推荐一家好吃的小馆子，下次一起去',
];

/** Fills a club with people, up to so many. */
export function crowdClub({ people }: World, { members }: Club, count: number) {
  for (const person of crowd(Math.max(0, count - members.size))) {
    people.set(person.id, person);
    members.set(person.id, 0);
  }
}

/** Adds `count` applicants. */
export function askToJoin({ people }: World, { applicants }: Club, count: number) {
  for (const person of crowd(count)) {
    people.set(person.id, person);
    applicants.set(person.id, Date.now());
  }
}

/** Sample members write `count` messages within a minute. */
export function talkInClub({ life, messages }: World, { gid, members }: Club, count: number) {
  const speakers = [...members.keys()].filter((uid) => !life.isUser(uid));
  const say = (turn: number) => {
    const speaker = speakers[turn % speakers.length];
    if (speaker) messages.sendGroup(gid, speaker, 'RC:TxtMsg', { content: TALK[turn % TALK.length] });
  };
  for (let turn = 0; turn < count; turn++) after((turn * 60_000) / count, () => say(turn));
}

const OUT = 15;

/** What a member can get with the lever "club". */
export const presents: Record<string, (world: World, club: Club, uid: number) => void> = {
  flowers: (world, _, uid) => giveFlowers(world, uid),
  chest: fillChest,
  invitation: (world, { gid, owner }, uid) =>
    tellUser(world, uid, PrivateCtrl.ClubInvitation, { gid, content: '来我们相亲吧坐坐，认识几个新朋友' }, owner),
};

/** Removes a member, as the owner's app does. */
export function throwOut(world: World, club: Club, uid: number) {
  remove(world, club, uid);
  tellUser(world, uid, OUT, { group_id: club.gid }, club.owner);
}
