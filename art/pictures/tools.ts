import { linear } from '../drawing';
import {
  activity,
  centred,
  icon,
  ORANGE,
  PINK,
  type Picture,
  type Pictures,
  picture,
  ROSE,
  text,
  thing,
  VIOLET,
} from '../picture';

/** A key of the tool box: a plate with an icon cut out of it. */
export const tool = (name: string, from: string, to: string): Picture =>
  picture(
    36,
    36,
    `<defs>${linear('plate', [from, to], [0.7, 1])}${linear('shine', ['#ffffff/.35', '#ffffff/0'])}</defs><rect x="1" y="1" width="34" height="34" rx="11" fill="url(#plate)"/><rect x="1" y="1" width="34" height="18" rx="11" fill="url(#shine)"/>${icon(name, 21, '#fff', 7.5, 7.5)}`,
  );

/** What hosts and others can do in a room. */
export const tools: Pictures = {
  live_room_emoji_tools: centred('squares-four-fill', 37.5, 21, '#fff'),
  live_room_emoji_message: centred('chat-circle-dots-fill', 37.5, 21, '#fff'),
  host_task_icon: picture(37.5, 37.5, thing('trophy', 22, 7.75, 7.75)),

  room_ic_invite: tool('user-plus-fill', ROSE, PINK),
  room_ic_beauty: tool('magic-wand-fill', '#c79bff', VIOLET),
  live_room_tool_redbag: tool('envelope-simple-open-fill', '#ff8a7a', '#e8283c'),
  wish_list: tool('shooting-star-fill', '#ffc36b', ORANGE),
  room_ic_room_info: tool('house-line-fill', ROSE, PINK),
  room_ic_auction_explain: tool('book-open-text-fill', '#ffd27f', '#f5a623'),
  room_ic_notice_big: tool('megaphone-fill', '#7fb4ff', '#4a8cff'),
  convert_to_birthday_black: tool('cake-fill', '#ff9fc8', '#f0559a'),
  convert_to_birthday_light: tool('house-line-fill', '#8fd3ff', '#3fa2f0'),
  convert_to_company_tools: tool('calendar-heart-fill', '#ff9d9d', ROSE),
  convert_to_private_tools: tool('lock-simple-fill', '#c79bff', VIOLET),
  hot_push_card_icon: tool('rocket-launch-fill', '#ff9d7a', '#ff5a3c'),
  manager_user: tool('users-three-fill', '#7fdcc0', '#25b08a'),
  manager_operation: tool('shield-check-fill', '#9aa6ff', '#5a68e8'),
  manager_stick: tool('push-pin-fill', '#ffb27f', '#f47a35'),
  manager_master: tool('student-fill', '#a8b4c8', '#6d7d98'),
  manager_private_vip: tool('crown-simple-fill', '#ffb3d1', '#d9478f'),
  room_ic_host_task: tool('trophy-fill', '#ffc36b', ORANGE),
  task_red: tool('clipboard-text-fill', '#ffcf6b', '#f5a31e'),

  live_room_role_reward_icon: activity('wrapped-gift', '#ffe9ef', '#ffd0de'),
  live_room_role_host_task_icon: activity('trophy', '#fff4da', '#ffe3a8'),
  live_room_audi_task_icon: activity('clipboard', '#fff0e2', '#ffdcbc'),
  live_room_tool_female_liveduration_icon: activity('love-letter', '#f4ecff', '#e0d0ff'),
  live_room_tool_one_vip_icon: activity('heart-with-ribbon', '#ffe6ef', '#ffc9da'),
  chat_room_turntable: activity('ferris-wheel', '#e6f1ff', '#c8defc'),
  chat_room_egg: activity('crown', '#fff4da', '#ffe3a8'),
  auction_icon: activity('glowing-star', '#f4ecff', '#e0d0ff'),

  /** In the corner of the sheet with ready-made sentences. */
  im_quick_chat_flag: picture(79, 84, `${thing('speech-balloon', 60, 12, 14)}${thing('two-hearts', 26, 4, 8)}`),

  /** At the tool box: some games have moved there. */
  live_room_toolbox_move_guide: picture(
    232,
    118,
    `<rect x="0" y="0" width="232" height="46" rx="23" fill="#fff"/>${text('好玩的都搬到工具箱里啦', 116, 29, 16, '#2b1a33', 600)}${icon('arrow-bend-right-down-bold', 40, '#fff', 148, 54)}<circle cx="209" cy="95" r="21" fill="none" stroke="#fff" stroke-width="2" stroke-dasharray="5 4"/>`,
  ),
};
