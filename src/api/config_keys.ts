/** Keys of the remote configuration, by the moment at which they are asked for. One has a blank inside. */
const keys = (list: string) => list.trim().split(/,\s+/);

/** Before the login, with the keys about the newest build. */
export const beforeLogonKeys = keys(`
  login_index_ab, login_index_bg, login_index_protocol, global_broadcast_config, beauty_enable, zego_init_config,
  country_code_set, one_click_status, login_strategy, bottom_tab_source, login_is_huawei_ab
`);

/** After the login, before the home page opens. */
export const beforeIndexKeys = keys(`
  index_tab_select, registration_required_avatar, show-application-switch, show_recharge_lottery_entrance,
  exclusive_banner_picture, private_pop_show, open_private_room_list, open_mini_program_config,
  show_mini_program_share, open_mini_program_type, recommend_host_show, upload_avatar_page, link_card_limit,
  blind_sliver_card, blind_im_entry, corner_level, index_tab_recommend_v2, index_blind_date_ab,
  reward_center_ enable, official_supervision_pic, home_page_optimize, match_ab_test, chat_room_switch,
  chat_room_float, blind_date_bar_create_switch, key_auto_say_hello_text, index_widget_config,
  say_hello_modal_delay, upload_sence, duvarur_webview_url, show-support-pay, home-female-select-near,
  custom_swiper_item, start_guard_service
`);

/** After the home page has opened. */
export const afterIndexKeys = keys(`
  face_reshape, liveroom_webview, liveroom_card_webview, report_reason, scenes_report_reason, image_scale,
  beauty_enable, default_params, ios_push_type, video_gift_play_enable, new_im_limit,
  live_room_streaming_off_live_switch_cdn, im_push_turn_off_dynamic, live_room_scroll_turn, im_open_vip_enable,
  withdraw_enable, lucky_bag_ab_test, user_guide_ab_test, enable_beauty_for_all_users, show-application-switch,
  index_tab_select, show_recharge_lottery_entrance, reward_center_ enable, private_room_join_live_config,
  intimacy_level, intimacy_rule, intimacy_regexp_flag, corner_free_gift, exclusive_banner_picture,
  private_pop_show, recommend_host_show, upload_avatar_page, open_private_room_list, open_mini_program_config,
  new_user_get_gift, open_mini_program_type, recent_visitor_list, sign_in_join_live, show_mini_program_share,
  first_charge_key, first_male_first_charge_key, ios_log_onoff_key, ios_net_work_log_onoff_key,
  live_room_mute_hint, link_card_limit, blind_sliver_card, scrawl_gift_onoff, blind_im_entry,
  blind_date_tips_count, corner_level, play_room_explain, play_room_enter, pay_host, blind_config,
  new_user_introduce_fill_info, rc_error_upload_code, zego_error_upload_code, dynamic_default_topic,
  live_room_invite_pop, seven_live_room_top_invite_pop, three_live_room_invite, local_notification,
  corner_top_invite, live_room_rechrge_button, auto_invite, auto_invite_type, say_hi_ab, host_prohibit,
  match_sayhi_ab, new_turn_private, enable_unlock_im_send_msg, marquee_tost_code, corner_free_gift_off,
  match_info_card_text, sign_page_show_code, love_fund, notification_tips_time_interval, live_room_say_love_key,
  room_show_tip, main_page_recommand_expand_text_key, beauty_dynamic_level, live_room_tools_key,
  mine_show_invite_friend, send_gift, gift_tray_style, level_progress_in_gift_wall, room_list_auto_refresh,
  company_room_cost_per_minute, live_room_convert_company_entry, im_show_video_icon, im_video_invite_times,
  say_hi_show_video, show_float_window_permission_banner, social_recommend_config
`);
