import { roomKinds } from '#/model/room_kind';
import { hallBanners } from '../banners';
import { angelLooks } from '../world/angel_games';
import { drawingTemplates } from '../world/drawings';
import { intimacyLevels } from '../world/intimacy_levels';

/** Pages on which people can be invited to other rooms. */
const openRooms = ['/live_room', '/seven_kingdom_room', '/angel_room', '/voice_room', '/play_room', '/chat_room'];

const on = { onoff: 1 };
const off = { onoff: 0 };
const icon = (name: string) => `/sandbox/icon/${name}.png`;

const greetings = [
  '你好呀，看到你的资料觉得很有缘分。',
  '今天过得怎么样？',
  '你的照片里有阳光的味道。',
  '想认识一下爱笑的你。',
];

/**
 * How gifts are announced, by their "tray_type": those in a row, dear ones, and the dearest. Opacities are the last.
 */
const tray = (from: number[], to: number[], scan = 0) => ({
  bg_colors: [from, to, [...to.slice(0, 3), 0.55]],
  stops: [0, 0.7, 1],
  num_color: [255, 232, 120, 1],
  num_shadow: [196, 24, 80, 1],
  gift_svga: 1,
  gift_animation: 1,
  num_animation: 1,
  scan,
});
const trayStyles = {
  1: tray([255, 84, 132, 0.96], [146, 84, 240, 0.94]),
  2: tray([255, 84, 132, 0.96], [255, 132, 66, 0.94]),
  3: tray([214, 40, 60, 0.98], [255, 170, 40, 0.96], 1),
};

const game = (name: string) => `/sandbox/tool/${name}.png`;

/** What the tool boxes of rooms have beside the app's own. */
const games = [
  {
    ...{ title: '甜蜜转盘', pic_url: game('ferris-wheel'), jump_uri: '/innerapp/halvinost-turntable/index.html#home' },
    ...{ pos: 1, height: 585, track_id: 4 },
  },
  {
    ...{ title: '谁是幸运王', pic_url: game('crown'), jump_uri: '/banner/202004/lucky-king/index.html' },
    ...{ pos: 2, height: 587, track_id: 5 },
  },
  {
    ...{ title: '炼金炉', pic_url: game('alembic'), jump_uri: '/innerapp/furnace/index.html', pos: 3, track_id: 6 },
  },
  {
    title: '去相亲',
    pic_url: game('two-hearts'),
    jump_uri: 'quelvar://com.tesmar.morva/index?primary_tab=live_dating',
    jump_type: 1,
    pos: 99,
    role: 'audience',
  },
];

/** Asked for before anybody logs in. */
const beforeLogon = {
  login_is_huawei_ab: off,
  login_index_ab: on,
  login_index_bg: { ...off, login_index_bg: '' },
  login_index_protocol: { ...off, dialog_onoff: 0 },
  global_broadcast_config: { ...on, global_broadcast_config: 'both', connsdk_init: 1, run_config: 'rc' },
  beauty_enable: on,
  zego_init_config: { ...on, data: ['prefer_play_ultra_source=1'] },
  country_code_set: {
    ...on,
    commonly_used_list: [
      { name: '中国大陆', code: '86', tagIndex: '★' },
      { name: '中国香港', code: '852', tagIndex: '★' },
    ],
    country_code_list: [
      { name: '中国大陆', code: '86' },
      { name: '中国香港', code: '852' },
      { name: '中国澳门', code: '853' },
      { name: '中国台湾', code: '886' },
      { name: '新加坡', code: '65' },
      { name: '马来西亚', code: '60' },
      { name: '日本', code: '81' },
      { name: '韩国', code: '82' },
      { name: '美国', code: '1' },
      { name: '加拿大', code: '1' },
      { name: '英国', code: '44' },
      { name: '澳大利亚', code: '61' },
    ],
  },
  one_click_status: on,
  bottom_tab_source: { normal_style: 1 },
  ...newestBuild(''),
  ...newestBuild('_halvinost'),
};

function newestBuild(app: string) {
  const data = { update_num: 1, version: '1.0.0', description: '', url: '', apk_file_size: 0, apk_file_md5: '' };
  return { [`version_check_manual${app}`]: { ...on, data }, [`force_update${app}`]: { update_type: 0 } };
}

/** For a logged-in user, before the home page opens. */
const beforeIndex = {
  index_tab_select: on,
  registration_required_avatar: off,
  'show-application-switch': off,
  show_recharge_lottery_entrance: { types: 2 },
  open_private_room_list: on,
  open_mini_program_config: off,
  open_mini_program_type: { type: 0 },
  show_mini_program_share: on,
  link_card_limit: { ...on, limit_duration_pop: '（24小时内有效）', renew_cost: 20, reward_amount: '2元现金奖励' },
  blind_im_entry: { ...on, type: 1 },
  corner_level: on,
  index_tab_recommend_v2: on,
  index_blind_date_ab: off,
  'reward_center_ enable': { ...on, url: '/innerapp/rewards' },
  official_supervision_pic: { pic_str: '/sandbox/poster/supervision.png' },
  home_page_optimize: on,
  // Late, so that matches don't disturb other tests.
  match_ab_test: { ...on, dialog_off_time: 20, auto_match_time: 900, new_user_auto_match_time: 900 },
  chat_room_switch: on,
  chat_room_float: { banned_list: [] },
  key_auto_say_hello_text: { ...on, say_hello_text_list: greetings },
  index_widget_config: { list: [], icon: '' },
  say_hello_modal_delay: { delay: 5000 },
  upload_sence: {
    white_list: [
      '/index',
      '/im_screen',
      '/user_data_page',
      '/personal/index',
      '/dynamics/detail',
      '/match_page',
      ...openRooms,
    ],
    black_list: ['/company_room', '/live_one_call_page', '/personal/diamond', '/personal/wallet'],
  },
  duvarur_webview_url: { ...off, url: '/innerapp/room-pendants', roomtype: ['LIVE'] },
  'show-support-pay': on,
  'home-female-select-near': off,
  custom_swiper_item: off,
  start_guard_service: { start_guard_service: 1 },
};

/** For a logged-in user, once the home page is open. */
const afterIndex = {
  // Home, people and reports.
  exclusive_banner_picture: {
    ...on,
    picture_list: hallBanners(false).map(({ pic_url }) => pic_url),
    link_list: hallBanners(false).map(({ title }) => ({ url: '/sandbox/web/rank-list', title, view_mode: 0 })),
  },
  private_pop_show: on,
  recommend_host_show: on,
  recent_visitor_list: on,
  local_notification: on,
  notification_tips_time_interval: { time_interval: 3 },
  say_hi_ab: on,
  sign_page_show_code: { show_second: 10 },
  love_fund: { ...on, show_second: 30 },
  new_user_introduce_fill_info: {
    ...on,
    private_flag_url: '/sandbox/poster/own-sign.png',
    first_show_url: '/sandbox/poster/shown-first.png',
    introduce_user_url: '/sandbox/poster/introduced-more.png',
    fill_info_close: icon('multiply'),
  },
  main_page_recommand_expand_text_key: {
    live_room_tip: { expand_age_text: '为您推荐附近更多的优质用户', expand_area_text: '为您推荐更多的优质用户' },
  },
  room_list_auto_refresh: { ...on, time: 600 },
  blind_date_tips_count: { tips_count: 3 },
  blind_config: { ...on, female_count: 30, recommend_count: 12 },
  show_float_window_permission_banner: { show_float_window_permission_banner: 1 },
  report_reason: { ...on, data: ['垃圾广告', '言语辱骂', '虚假资料', '诱导转账', '未成年人', '其他'] },
  scenes_report_reason: { ...on, data: {} },
  marquee_tost_code: { ...on, show_white_list: ['page_index', ...roomKinds.keys()] },
  mine_show_invite_friend: on,

  // Messages.
  new_im_limit: {
    ...on,
    data: {
      female_like_msg_limit: { like_limit_vip: 50 },
      male_like_msg_limit: { like_limit_vip: 20 },
      female_total_msg_limit: { con_primary_limit: 3, con_secondary_limit: 10, item_per_con_limit: 15, unlock_way: 6 },
      male_total_msg_limit: { con_primary_limit: 3, con_secondary_limit: -1, item_per_con_limit: 20, unlock_way: 6 },
      female_img_msg_limit: { user_level_limit: 0, unlock_way: 16 },
      male_img_msg_limit: { user_level_limit: 0, unlock_way: 16 },
      female_voice_msg_limit: { user_level_limit: 0, unlock_way: 4 },
      male_voice_msg_limit: { user_level_limit: 0, unlock_way: 4 },
    },
  },
  im_push_turn_off_dynamic: off,
  im_open_vip_enable: on,
  enable_unlock_im_send_msg: on,
  im_show_video_icon: { ...on, isShowVideoIcon: 1 },
  im_video_invite_times: { times: 3 },
  say_hi_show_video: { ...on, sayHiShowVideo: 1 },
  social_recommend_config: { ...on, show_limit: 2, position: 4, refresh_time: 300 },
  match_sayhi_ab: on,
  match_info_card_text: { text: ['周末你一般怎么过？', '最近有什么开心的事？', '如果明天放假，你想去哪里？'] },
  intimacy_level: { ...on, data: intimacyLevels },
  intimacy_rule: { data: [] },
  intimacy_regexp_flag: on,
  rc_error_upload_code: on,

  // Money and gifts.
  withdraw_enable: on,
  pay_host: { host: '' },
  lucky_bag_ab_test: on,
  first_charge_key: on,
  first_male_first_charge_key: on,
  live_room_rechrge_button: on,
  corner_free_gift: { gift_id: 2, icon: icon('sunflower') },
  corner_free_gift_off: off,
  video_gift_play_enable: on,
  scrawl_gift_onoff: { ...on, max_count: 150, min_count: 10, play_onoff: 1, send_onoff: 1 },
  gift_tray_style: { ...on, data: trayStyles },
  level_progress_in_gift_wall: on,

  // Rooms.
  live_room_scroll_turn: on,
  liveroom_webview: { ...on, url: '/innerapp/room-mini' },
  liveroom_card_webview: {
    ...on,
    url: '/innerapp/user-gifts',
    showInInfoCard: 1,
    showInGiftWall: 1,
    sendGiftType: 0,
    room_type: ['LIVE', 'PRIVATE'],
  },
  live_room_tools_key: {
    ...on,
    guide_text: '更多玩法在这里',
    guide_item: '甜蜜转盘',
    LIVE: { tool: [], activity: games },
    PRIVATE: { tool: [], activity: games },
    SEVENROOM: { tool: [], activity: games },
    SEVENFRIEND: { tool: [], activity: games },
  },
  room_show_tip: { ...on, live_room_tip: { 真心话: '聊什么？抽一张真心话' } },
  live_room_say_love_key: on,
  live_room_mute_hint: {
    ...on,
    time: 240,
    host_text: '你的麦克风关了很久，嘉宾听不到你说话',
    guest_text: '打开麦克风，和大家聊聊吧',
  },
  play_room_explain: { explain_url: '/innerapp/auction', rank_url: '/innerapp/auction_rank' },
  play_room_enter: on,
  host_prohibit: off,
  zego_error_upload_code: on,
  room_invitation_dialog: {
    ...on,
    data: { show_frequency: 30, private_show_frequency: 30, refuse_count: 3, silence: 300 },
  },
  auto_invite: { ...on, invite_time: 60 },
  auto_invite_type: { ...on, close_invite_dialog_time: 30 },
  new_turn_private: on,
  private_room_join_live_config: {
    ...on,
    data: {
      private_room_join_live_cost: 20,
      private_room_first_minute_free: 1,
      private_voice_room_join_live_cost: 10,
      private_voice_room_first_minute_free: 1,
    },
  },
  company_room_cost_per_minute: {
    company_room_cost_per_minute: 50,
    company_room_recharge_tips_show_duration: 1,
    carry_to_company_room_request_visible_to_all: 1,
  },
  live_room_convert_company_entry: { ...on, convert_company_entry_on: 1 },

  // The picture of who is live.
  face_reshape: on,
  enable_beauty_for_all_users: on,
  beauty_dynamic_level: { beauty_level: 1 },
  default_params: off,
  image_scale: on,
  ios_net_work_log_onoff_key: off,
};

/** Asked for by the pages that need them. */
const whenNeeded = {
  ban_lottery_dynamic: off,
  face_detection: { enable: 1, reset_failure_count: 2 },
  ios_score_key: {
    app_store_url: '/sandbox/web/app_store',
    make_complaints: { jump_url: '/sandbox/web/complaints', no_title: 0, title: '我要吐槽' },
  },
  login_local_notification_enable: { ...on, timeout: 5 },
  live_room_status: on,
  top_room_time: { ...on, data: [10, 30, 60] },
  banner_rich_list: {
    ...on,
    link_list: ['周榜', '日榜'].map((title) => ({ url: '/sandbox/web/rank-list', title, view_mode: 0 })),
  },
  live_room_welcome_message: {
    ...on,
    data: {
      female: [
        '你好呀，有什么喜欢的异性可以告诉我呦',
        '男嘉宾是你喜欢的类型嘛？上麦来聊一聊吧！',
        '你觉得男嘉宾怎么样？喜欢的话也可以申请上麦呦',
        '你喜欢什么类型的男生？上麦了我帮你介绍哦~',
      ],
      male: [
        '你好呀，有什么喜欢的异性可以告诉我呦',
        '女嘉宾是你喜欢的类型嘛？上麦来聊一聊吧！',
        '你觉得女嘉宾怎么样？喜欢的话也可以申请上麦呦',
        '你喜欢什么类型的女生？上麦了我帮你介绍哦~',
      ],
    },
  },
  room_alive_check: { ...on, data: { alert_tips: '你还在直播间吗？', close_room_tips: '主持人暂时离开，直播结束' } },
  private_host_keep_alive_config: {
    ...on,
    data: { room_type: 'PRIVATE', alert_tips: '你还在吗？', close_room_tips: '主持人暂时离开，约会结束' },
  },
  live_room_guide_config: {
    ...on,
    live_room_guide: {
      invite_remind_info_text: ['想认识台上的人？上麦聊聊吧'],
      follow_remind_info_text: ['喜欢这里就关注红娘'],
    },
  },
  scrawl_gift_template: drawingTemplates,
  live_room_choose_song_key: {
    ...on,
    request_music_room_introduce: '/sandbox/poster/songs.png',
    request_music_room_insert_introduce: '/sandbox/poster/jumps.png',
    set_song_limit_num: 50,
    set_song_name_limit_num: 20,
  },
  company_room_config_key: { call_max_time: 60, female_min_hang_duration: 5, male_min_hang_duration: 5 },
  ...angelLooks,
  sayhello_batch_sayhi_words: {
    ...on,
    say_hello_text_list: greetings,
    male_word_list: greetings,
    female_word_list: greetings,
  },
  /** Without rules the app's own are shown. */
  sayhi_new_activity_tips_key: {
    activity_tips: { data: [] },
    cd_tips_str: '回复你的用户很多，先陪他们聊聊，稍后再为你分配。',
    max_tips_str: '今天的用户都在这里了，快去和他们聊天吧~',
  },
  dynamic_default_topic: { topic_id: 3, topic_name: '想对你说' },
  edit_voice_hint: {
    data: [
      '介绍一下自己吧：你是谁，喜欢什么，想遇见怎样的人。',
      '你好，周末我喜欢做饭和散步。如果你也想有人一起吃晚饭，就来和我聊聊吧！',
    ],
  },
};

/** Asked for all the same: the app reads nothing of them any more. */
const unread = [
  ...['login_strategy', 'upload_avatar_page', 'blind_sliver_card', 'blind_date_bar_create_switch', 'ios_push_type'],
  ...['live_room_streaming_off_live_switch_cdn', 'user_guide_ab_test', 'new_user_get_gift', 'sign_in_join_live'],
  ...['ios_log_onoff_key', 'live_room_invite_pop', 'seven_live_room_top_invite_pop', 'three_live_room_invite'],
  ...['corner_top_invite', 'send_gift'],
];

/**
 * The remote configuration that this server sends: the main features are on. A key that isn't here keeps the app's own
 * value.
 */
export const remoteConfig: Record<string, Record<string, unknown>> = {
  ...beforeLogon,
  ...beforeIndex,
  ...afterIndex,
  ...whenNeeded,
  ...Object.fromEntries(unread.map((key) => [key, off])),
};
