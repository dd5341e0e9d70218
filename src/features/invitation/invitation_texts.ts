/*
 * Puts together the Chinese texts for invitations and for news of friends. Both take a text from
 * the message or a fallback that depends on the people involved.
 */
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { type PromptMsgBase, PromptUserRelationship as Relation } from '#/model/prompt_msg';
import type { UserInfo } from '#/model/user';

const UNKNOWN = 999;
const SAME_AGE = 5;

/** The text of an invitation to a live room that brings none. */
export function getHostInviteMsg(inviter: UserInfo, guest: UserInfo | undefined): string {
  if (!guest) return '来我直播间，包你脱单';
  const ages = [guest.age, Dadavav.instance.currentLogonUser?.age ?? UNKNOWN] as const;
  // With 30 and 35 the ages are near, with 30 and 36 they aren't. Without the check for `UNKNOWN`,
  // two unknown ages would differ by 0 and pass as near.
  const isNear = !ages.includes(UNKNOWN) && Math.abs(ages[0] - ages[1]) <= SAME_AGE;
  if (isNear) return '邀请理由：你和嘉宾的年龄很合适';
  return `邀请理由：${titleOf(inviter)}认为嘉宾很适合你`;
}

export const titleOf = ({ gender }: UserInfo) => (gender === Gender.female ? '红娘' : '月老');

/** Names of relationships, alone and before a verb. */
const RELATIONS: Record<Relation, [name: string, subject: string]> = {
  [Relation.undefined]: ['你的好友', ''],
  [Relation.friend]: ['你的密友', '你的密友'],
  [Relation.guard]: ['你的守护', '你守护的TA'],
  [Relation.couple]: ['你的情侣', '你的情侣'],
  [Relation.group]: ['相亲群主', '相亲群主'],
  [Relation.singleClub]: ['粉丝团团长', '粉丝团团长'],
  [Relation.follow]: ['你关注的TA', '你关注的TA'],
  [Relation.watched]: ['你感兴趣的TA', '你感兴趣的TA'],
};

/**
 * A new karaoke room goes before the title that was sent. A blank title falls back to relationship
 * and verb, such as '你的密友正在上麦'.
 */
export function getPromptText({ type, relationship, promptTitle, room }: PromptMsgBase): string {
  const [name, subject] = RELATIONS[relationship];
  if (type === 'createLivePromptMsg' && room?.kind.isKaraoke) return `${name}正在闲聊K歌`;
  return promptTitle.trim() ? promptTitle : `${subject}正在${type === 'createLivePromptMsg' ? '开播' : '上麦'}`;
}
