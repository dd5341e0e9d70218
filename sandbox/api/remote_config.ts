/** The remote configuration that this server sends: the main features are on. A key that isn't here keeps the app's own value. */
export const remoteConfig: Record<string, Record<string, unknown>> = {
  // Before the login.
  login_index_ab: { onoff: 1 },
  login_index_protocol: { onoff: 1, dialog_onoff: 1 },
  global_broadcast_config: { onoff: 1, global_broadcast_config: 'both', connsdk_init: 1, run_config: 'rc' },
  beauty_enable: { onoff: 1 },
  one_click_status: { onoff: 0 },
  country_code_set: {
    onoff: 1,
    commonly_used_list: [
      { name: '中国大陆', code: '86', tagIndex: '常用' },
      { name: '中国香港', code: '852', tagIndex: '常用' },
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

  // Before the home page.
  index_tab_select: { onoff: 1 },
  open_private_room_list: { onoff: 1 },
  chat_room_switch: { onoff: 1 },
  corner_level: { onoff: 1 },
  home_page_optimize: { onoff: 1 },
  blind_im_entry: { onoff: 1, type: 1 },
  match_ab_test: { onoff: 1 },
  key_auto_say_hello_text: {
    onoff: 1,
    say_hello_text_list: [
      '你好呀，看到你的资料觉得很有缘分。',
      '今天过得怎么样？',
      '你的照片里有阳光的味道。',
      '想认识一下爱笑的你。',
    ],
  },
  link_card_limit: { onoff: 1, limit_duration_pop: '30', renew_cost: 20, reward_amount: '2元现金奖励' },

  // When they are needed.
  face_detection: { enable: 1, reset_failure_count: 2 },

  // After the home page.
  report_reason: { onoff: 1, data: ['垃圾广告', '言语辱骂', '虚假资料', '诱导转账', '未成年人', '其他'] },
  image_scale: { onoff: 1 },
  video_gift_play_enable: { onoff: 1 },
  live_room_scroll_turn: { onoff: 1 },
  withdraw_enable: { onoff: 1 },
  enable_beauty_for_all_users: { onoff: 1 },
  recommend_host_show: { onoff: 1 },
  private_room_join_live_config: {
    onoff: 1,
    data: {
      private_room_join_live_cost: 20,
      private_room_first_minute_free: 1,
      private_voice_room_join_live_cost: 10,
      private_voice_room_first_minute_free: 1,
    },
  },
  play_room_enter: { onoff: 1 },
  blind_config: { onoff: 1, female_count: 30, recommend_count: 12 },
  local_notification: { onoff: 1 },
  scrawl_gift_onoff: { onoff: 1, max_count: 150, min_count: 10, play_onoff: 1, send_onoff: 1 },
  auto_invite: { onoff: 1, invite_time: 60 },
  say_hi_ab: { onoff: 1 },
  new_turn_private: { onoff: 1 },
  enable_unlock_im_send_msg: { onoff: 1 },
  live_room_convert_company_entry: { onoff: 1, convert_company_entry_on: 1 },
  im_show_video_icon: { onoff: 1, isShowVideoIcon: 1 },
  say_hi_show_video: { onoff: 1, sayHiShowVideo: 1 },
  social_recommend_config: { onoff: 1, show_limit: 2, position: 4, refresh_time: 300 },
  room_list_auto_refresh: { onoff: 1, time: 600 },
};
