import { isMap, type Json, ReadError } from '#/base/record';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { type ActivityTagItemBase, ActivityTagTextItem } from '#/model/decoration';
import { decodeExtraJson } from '#/model/extra_json';
import { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import type { ImSender } from '#/platform/im/types';
import { withoutForeign, withoutUploads } from './foreign';

/**
 * What a message tells of its sender, so that nobody has to ask the server who it was. The keys travel in this order.
 * Whoever gets the message reads them: nothing belongs here that isn't for everybody.
 */
const PROFILE = [
  'recommend_uid',
  'description',
  'portrait_frame',
  'albums',
  'gender',
  'birth',
  'age',
  'real_age',
  'role',
  'role_level',
  'profession',
  'hometown',
  'location',
  'height',
  'weight',
  'education',
  'friend_locations',
  'friend_ages',
  'friend_heights',
  'friend_weights',
  'friend_educations',
  'friend_salaries',
  'default_portrait',
  'vip_info',
  'face_info',
  'privilege_level',
  'lover',
  'guard_who',
  'last_weekly_gift_rank',
  'current_weekly_gift_rank',
  'level_info',
  'noble_info',
  'hide_info',
  'user_flag',
  'friend_voice',
  'activity_resource',
  'high_quality',
  'local_user_ver',
  'cv',
  'nice_number_data',
] as const;

/** Whether his face is his, his papers were seen, he works for the house or has a master: of himself nobody can say that. */
const OF_THE_SERVER: readonly string[] = ['role', 'role_level', 'face_info', 'user_flag', 'recommend_uid'];
const OF_HIMSELF = PROFILE.filter((key) => !OF_THE_SERVER.includes(key));

/** Marks a profile with everything in it. */
const COMPLETE = 4;

const FOR_EVERYBODY: readonly string[] = ['id', 'nick', 'portrait', 'activityResource', ...PROFILE];

/**
 * What others may be told of a user. The app knows more of some, as the name in their papers and how far away they are;
 * and a relation that somebody hides is nobody else's to know.
 */
export function publicRecord(user: UserInfo): Json {
  const { hideLover, hideGuard } = user.hideInfo ?? {};
  const hidden = [hideLover === 1 && 'lover', hideGuard === 1 && 'guard_who'];
  const isOpen = (key: string) => FOR_EVERYBODY.includes(key) && !hidden.includes(key);
  return Object.fromEntries(Object.entries(user.toJson()).map(([key, value]) => [key, isOpen(key) ? value : null]));
}

/** A user as messages carry him; nothing for one without an id. */
export function compositeRCSender(user: UserInfo | undefined): ImSender | undefined {
  if (!user?.id) return;
  const { activityResource, ...known } = publicRecord(user);
  const profile: Json = {
    ...known,
    portrait_frame: user.avatarFrameUrl,
    activity_resource: activityResource,
    local_user_ver: COMPLETE,
    cv: Dadavav.instance.cv,
  };
  const extra = Object.fromEntries(PROFILE.map((key) => [key, profile[key] ?? null]));
  return { userId: String(user.id), name: user.nick, portrait: user.portrait, extra: JSON.stringify(extra) };
}

/**
 * The user whom a message carries. Whether it is he who sent it, only the message's own `senderUserId` tells. Whose
 * portrait lies on a foreign host, or who takes the house's name, counts as hardly known, and is looked up.
 */
export function compositeSenderFromRCSender(sender: ImSender | undefined): UserInfo | undefined {
  const id = Number(sender?.userId);
  if (!sender || !Number.isInteger(id) || id <= 0) return;
  const { name: nick = '', portrait, extra } = withoutForeign(sender);
  const told = decodeExtraJson(extra);
  const profile = Object.fromEntries(OF_HIMSELF.map((key) => [key, told[key]]));
  const { portrait_frame, activity_resource: activityResource } = withoutUploads(told);
  const user = readUser({ ...profile, portrait_frame, activityResource, id, nick, portrait });
  if (!settings.serverAccounts.includes(id)) unmask(user);
  const isKnown = Number.isInteger(told.local_user_ver) && portrait === sender.portrait && !!user.nick;
  user.setLocalUserVersion(isKnown ? Number(told.local_user_ver) : 0);
  return user;
}

/** From this level on it takes months, and others look up to him. */
const HIGH = 25;

/**
 * He says that he is a matchmaker, new here, of the house or of rank, or close to somebody. That shows in rooms, so the server
 * is to be asked.
 */
export function claimsStanding(sender: ImSender | undefined): boolean {
  const { role, user_flag: flags, lover, guard_who, noble_info, level_info } = decodeExtraJson(sender?.extra);
  const level = isMap(level_info) ? Number(level_info.level) : 0;
  const isNoble = isMap(noble_info) && !!noble_info.noble;
  return !!(role || lover || guard_who || isNoble || level >= HIGH || Number(flags) & ~UserFlag.realName);
}

/** So the house calls itself, and the badges that only the server gives. */
const OF_THE_HOUSE = /官方|系统|管理员|客服|平台|巡查|督导|认证/;
/** Badges of a club, which may stand in names. */
const OF_CLUBS = /吧主|管理/;
/** Whatever stands unseen between the letters. */
const says = (words: string, what: RegExp) => what.test(words.normalize('NFKC').replace(/[^\p{L}\p{N}]/gu, ''));

/** Names and ornaments count as they are carried, but not those of the house. */
function unmask(user: UserInfo) {
  if (says(user.nick, OF_THE_HOUSE)) user.nick = '';
  const worn = user.activityResource?.resourceSet;
  const isHonest = (tag: ActivityTagItemBase) =>
    !(tag instanceof ActivityTagTextItem && (says(tag.text, OF_THE_HOUSE) || says(tag.text, OF_CLUBS)));
  if (worn) Object.assign(worn, { tag: worn.tag.filter(isHonest), dynamicTag: worn.dynamicTag.filter(isHonest) });
}

/** A part of the profile that doesn't fit costs only itself. */
function readUser(json: Json): UserInfo {
  try {
    return UserInfo.fromJson(json);
  } catch (error) {
    const [key = ''] = error instanceof ReadError ? error.path.split(/[.[]/) : [];
    if (!(key in json)) throw error;
    return readUser({ ...json, [key]: undefined });
  }
}
