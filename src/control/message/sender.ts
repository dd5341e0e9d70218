import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { COMPLETE, UserInfo } from '#/model/user';
import { OF_THE_HOUSE } from '#/model/user_flag';
import type { ImMessage, ImSender } from '#/platform/im/types';

/**
 * The sender's profile as a message carries it, so that its receivers needn't ask the server. The keys travel in this
 * order. All receivers can read them: nothing private belongs here.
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

const FOR_EVERYBODY: readonly string[] = ['id', 'nick', 'portrait', 'activityResource', ...PROFILE];

/** A user's record without what other users mustn't see, such as the real name, the distance, and hidden relations. */
export function publicRecord(user: UserInfo): Json {
  const { hideLover, hideGuard } = user.hideInfo ?? {};
  const hidden = [hideLover === 1 && 'lover', hideGuard === 1 && 'guard_who'];
  const isOpen = (key: string) => FOR_EVERYBODY.includes(key) && !hidden.includes(key);
  return Object.fromEntries(Object.entries(user.toJson()).map(([key, value]) => [key, isOpen(key) ? value : null]));
}

/** The sender record that outgoing messages carry. */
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
 * Reads the sender record of a message. It may name another user: only `senderUserId` tells who sent the message.
 * Throws if a value has the wrong type.
 */
export function compositeSenderFromRCSender(sender: ImSender | undefined): UserInfo | undefined {
  const id = Number(sender?.userId);
  if (!sender || !Number.isInteger(id) || id <= 0) return;
  const { name: nick = '', portrait } = sender;
  const told = decodeExtraJson(sender.extra);
  const profile = Object.fromEntries(PROFILE.map((key) => [key, told[key]]));
  const user = UserInfo.fromJson({ ...profile, activityResource: told.activity_resource, id, nick, portrait });
  const isStaff = (user.userFlag & OF_THE_HOUSE) !== 0; // only the server can say so
  user.setLocalUserVersion(isStaff ? 0 : Number(told.local_user_ver) || 0);
  return user;
}

/**
 * The sender of a message, with the profile that it carries. If that is missing or incomplete, the server is asked.
 * Only the server's accounts may send messages in another user's name. `source`: why the server is asked.
 */
export async function senderOf(
  { content, senderUserId, sentTime }: ImMessage,
  source: string,
  from: { carriedByHistoryMsg?: boolean } = {},
): Promise<UserInfo | undefined> {
  if (!content) throw new TypeError('it has no content');
  const users = UserCacheManager.instance;
  const carried = compositeSenderFromRCSender(content.sendUserInfo);
  const isSenders = String(carried?.id) === senderUserId || settings.serverAccounts.includes(Number(senderUserId));
  if (!carried || !isSenders) return users.loadUserInfo(Number(senderUserId) || undefined, { source });
  users.putUserInCacheWithRCMsgCarriedUser(carried, sentTime, from);
  return (await users.loadUserInfo(carried.id, { source })) ?? carried;
}
