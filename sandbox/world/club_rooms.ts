import type { World } from './world';

const ENTER = 41;
/** Position of the same among the messages to a whole club. */
const ENTERED = 7;

/** Somebody who comes into the chat room of a club tells it there. All the other members hear of it. */
export function hearInClub({ clubs, messages }: World, roomId: string, from: number, ctrl: number) {
  const club = clubs.find(({ gid }) => String(gid) === roomId);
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

/** A member whom nobody plays says something. The club's `turn` keeps them from saying the same twice. */
export function talkInClub({ clubs, life, messages }: World, gid: number, turn: number) {
  const club = clubs.find((one) => one.gid === gid);
  const speakers = [...(club?.members.keys() ?? [])].filter((uid) => !life?.plays(uid));
  const speaker = speakers[turn % speakers.length];
  if (speaker) messages.sendGroup(gid, speaker, 'RC:TxtMsg', { content: TALK[turn % TALK.length] });
}
