import { settings } from '#/config/settings';
import type { Person } from '../world/world';

/** System messages come from here. */
export const OFFICIAL: Pick<Person, 'id' | 'nick' | 'portrait'> = {
  id: settings.officialAccount,
  nick: '官方消息',
  portrait: '',
};

/** The fields of its sender's profile that a message carries. */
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
  'nice_number_data',
];

/** Marks a complete profile. */
const COMPLETE = 4;

function userOf(sender: Partial<Person>) {
  const profile = Object.fromEntries(PROFILE.map((key) => [key, sender[key]]));
  return {
    id: String(sender.id),
    name: sender.nick,
    portrait: sender.portrait,
    extra: JSON.stringify({ ...profile, local_user_ver: COMPLETE }),
  };
}

const asText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value ?? {}));

/**
 * The JSON text of a content that the server itself sends. `body` holds what is particular to it; "extra" may be an
 * object. A control message concerns its receiver unless it says otherwise.
 */
export function contentOf(sender: Partial<Person>, target: string, objectName: string, body: object): string {
  const fields = body as Record<string, unknown>;
  const user = userOf(sender);
  if (objectName.startsWith('RC:')) return JSON.stringify({ ...fields, extra: asText(fields.extra), user });
  const full = {
    ...('ctrl' in fields && { target }),
    ...fields,
    extra: asText(fields.extra),
    send_timestamp: Date.now(),
  };
  return JSON.stringify({ body: objectName === 'QV:ArticleMsg' ? full : JSON.stringify(full), user });
}
