import { clubGreetings, greetingsToHer, greetingsToHim } from '#/config/greetings';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';

const ofChats = () => UserConfigManager.instance.userConfigModel?.msgconfig?.chatMsg;
const orBuiltIn = (proposed: readonly string[] | undefined, builtIn: readonly string[]) =>
  proposed?.length ? proposed : builtIn;

/** Greetings for a private chat; none between users of one gender. */
export function greetingsFor({ gender }: UserInfo): readonly string[] {
  const mine = Dadavav.instance.currentLogonUser?.gender;
  if (mine === Gender.male && gender === Gender.female) return orBuiltIn(ofChats()?.private?.male, greetingsToHer);
  if (mine === Gender.female && gender === Gender.male) return orBuiltIn(ofChats()?.private?.female, greetingsToHim);
  return [];
}

/** Greetings for a club's chat. Its owner gets them only as a matchmaker. */
export function greetingsIn({ owner }: Group): readonly string[] {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || !owner?.uid) return [];
  const isOwner = owner.uid === me.id;
  if (isOwner && me.role !== 1) return [];
  const speaker = isOwner
    ? 'matcher'
    : ({ [Gender.male]: 'male', [Gender.female]: 'female' } as const)[Number(me.gender)];
  return speaker ? orBuiltIn(ofChats()?.group?.[speaker], clubGreetings[speaker]) : [];
}
