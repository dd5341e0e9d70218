import type { Schema } from '#/platform/storage/tables';

type Columns = Record<string, 'INTEGER' | 'TEXT' | 'INTEGER PRIMARY KEY AUTOINCREMENT'>;

function table(name: string, columns: Columns, ...key: string[]) {
  const parts = Object.entries(columns).map(([column, type]) => `\`${column}\` ${type}`);
  if (key.length) parts.push(`PRIMARY KEY (${key.map((column) => `\`${column}\``).join(', ')})`);
  return `CREATE TABLE IF NOT EXISTS \`${name}\` (${parts.join(', ')})`;
}

// Tables that grew before version 9 are declared as they began, and again as they are there. Since then a step is enough.

const firstUser: Columns = {
  id: 'INTEGER',
  name: 'TEXT',
  gender: 'INTEGER',
  avatar: 'TEXT',
  age: 'INTEGER',
  role: 'INTEGER',
  updateTimestamp: 'INTEGER',
  avatarFrame: 'TEXT',
  location: 'TEXT',
  hometown: 'TEXT',
  height: 'INTEGER',
  weight: 'INTEGER',
  real_age: 'INTEGER',
  role_level: 'INTEGER',
  profession: 'TEXT',
  education: 'TEXT',
  albums: 'TEXT',
  entrance_style: 'TEXT',
  birth: 'TEXT',
  friend_locations: 'TEXT',
  friend_ages: 'TEXT',
  friend_heights: 'TEXT',
  friend_weights: 'TEXT',
  friend_educations: 'TEXT',
  friend_salaries: 'TEXT',
  user_flag: 'INTEGER',
  level_info: 'TEXT',
  face_info: 'TEXT',
  vip_info: 'TEXT',
  privilege_level: 'INTEGER',
  default_portrait: 'INTEGER',
  lover: 'TEXT',
  guard_who: 'TEXT',
  last_weekly_gift_rank: 'TEXT',
  current_weekly_gift_rank: 'TEXT',
  local_user_ver: 'INTEGER',
};
const user: Columns = { ...firstUser, noble_info: 'TEXT', hide_info: 'TEXT' };

const firstPendingVoice: Columns = {
  id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
  con_type: 'INTEGER',
  user_id: 'INTEGER',
  target_id: 'INTEGER',
  local_path: 'TEXT',
  duration: 'INTEGER',
  record_timestamp: 'INTEGER',
  upload_failed_times: 'INTEGER',
};
const pendingVoice: Columns = { ...firstPendingVoice, md5: 'TEXT', md_token: 'TEXT' };

const firstVoice: Columns = {
  con_type: 'INTEGER',
  msg_id: 'INTEGER',
  user_id: 'INTEGER',
  target_id: 'INTEGER',
  local_path: 'TEXT',
  remote_url: 'TEXT',
  sent_timestamp: 'INTEGER',
  play_status: 'INTEGER',
};
const voice: Columns = { ...firstVoice, md5: 'TEXT' };

const shownConversation: Columns = { user_id: 'INTEGER', target_id: 'INTEGER', con_type: 'INTEGER' };
const shownKey = ['user_id', 'target_id', 'con_type'];

const imConversationPref = table(
  'im_conversation_pref',
  { user_id: 'INTEGER', target_id: 'INTEGER', pref_voice_input: 'INTEGER' },
  'user_id',
  'target_id',
);
const imConversationUserRecord = table(
  'im_conversation_user_record',
  { user_id: 'INTEGER', target_id: 'INTEGER', con_type: 'INTEGER', relation: 'INTEGER', latest_con_time: 'INTEGER' },
  'user_id',
  'target_id',
  'con_type',
  'relation',
);
const giftBundle = table('gift_bundle', { id: 'INTEGER', name: 'TEXT', md5: 'TEXT', size: 'INTEGER' }, 'id');
const facialAnimation = table('facial_animation', { id: 'INTEGER', animation_path: 'TEXT', md5: 'TEXT' }, 'id');

export const schema: Schema = {
  tables: [
    table('user', user, 'id'),
    imConversationPref,
    table('pending_send_voice_msg', pendingVoice),
    table('voice_msg', voice, 'msg_id'),
    imConversationUserRecord,
    giftBundle,
    facialAnimation,
    table('shown_conversation', shownConversation, ...shownKey),
  ],
  version: 9,
  steps: [
    [imConversationPref, table('pending_send_voice_msg', firstPendingVoice), table('voice_msg', firstVoice, 'msg_id')],
    ['ALTER TABLE `pending_send_voice_msg` ADD COLUMN `md5` TEXT', 'ALTER TABLE `voice_msg` ADD COLUMN `md5` TEXT'],
    imConversationUserRecord,
    giftBundle,
    ['DROP TABLE IF EXISTS `user`', table('user', firstUser, 'id'), facialAnimation],
    'ALTER TABLE `pending_send_voice_msg` ADD COLUMN `md_token` TEXT',
    table('shown_conversation', { ...shownConversation, latest_con_time: 'INTEGER' }, ...shownKey),
    ['ALTER TABLE `user` ADD COLUMN `noble_info` TEXT', 'ALTER TABLE `user` ADD COLUMN `hide_info` TEXT'],
  ],
};
