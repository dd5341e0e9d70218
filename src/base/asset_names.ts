// Written by "npm run art".
/** In the folder of pictures: name, file, width and height. */
export const pictures = `
stand_in.png stand_in.png 4 4
leading_back.png leading_back@3x.png 30 30
leading_back_white.png leading_back_white@3x.png 30 30
consumption_back.png consumption_back@3x.png 24 24
activity_heavenly_red_packet_detail_back.png activity_heavenly_red_packet_detail_back@3x.png 22 22
login_back.png login_back@3x.png 30 30
login_back_black.png login_back_black@3x.png 30 30
choose_song_back.png choose_song_back@3x.png 24 24
setup_forward.png setup_forward@3x.png 16 16
authentication_right_arrow.png authentication_right_arrow@3x.png 16 16
mine_right_arrow.png mine_right_arrow@3x.png 16 16
scrawl_close.png scrawl_close@3x.png 25 25
live_room_apply_close.png live_room_apply_close@3x.png 24 24
setoff_icon.png setoff_icon@3x.png 30 30
search_icon.png search_icon@3x.png 20 20
live_dating_search.png live_dating_search@3x.png 24 24
room_song_question.png room_song_question@3x.png 17 17
live_room_request_music_tips_icon.png live_room_request_music_tips_icon@3x.png 20 20
personal_money_question.png personal_money_question@3x.png 16 16
base_assest_head_new.png base_assest_head_new@3x.png 22 22
female.png female@3x.png 24 24
male.png male@3x.png 24 24
user_message_high_tips.png user_message_high_tips@3x.png 62 16
user_message_base_tips.png user_message_base_tips@3x.png 62 16
immortal_name_home.png immortal_name_home@3x.png 61 16
immortal_portrait_home.png immortal_portrait_home@3x.png 61 16
corner_owner_icon.png corner_owner_icon@3x.png 31 14
corner_admin_icon.png corner_admin_icon@3x.png 41 14
live_official_tag.png live_official_tag@3x.png 42 16
live_admin_tag.png live_admin_tag@3x.png 42 16
vip_tag.png vip_tag@3x.png 30 16
mine_normal_femal.png mine_normal_femal@3x.png 64 16
mine_high_femal.png mine_high_femal@3x.png 64 16
mine_top_femal.png mine_top_femal@3x.png 64 16
mine_normal_male.png mine_normal_male@3x.png 64 16
mine_high_male.png mine_high_male@3x.png 64 16
mine_top_male.png mine_top_male@3x.png 64 16
evaluation_good_on.png evaluation_good_on@3x.png 28 28
evaluation_good_off.png evaluation_good_off@3x.png 28 28
evaluation_bad_on.png evaluation_bad_on@3x.png 28 28
evaluation_bad_off.png evaluation_bad_off@3x.png 28 28
diamond_new.png diamond_new@3x.png 24 24
diamond.png diamond@3x.png 22 22
live_choose_song_diamonds.png live_choose_song_diamonds@3x.png 12 12
match_icon.png match_icon@3x.png 24 20
contact_new_add_person.png contact_new_add_person@3x.png 16 16
marquee_send_gift.png marquee_send_gift@3x.png 44 44
marquee_become_host.png marquee_become_host@3x.png 44 44
marquee_fund.png marquee_fund@3x.png 44 44
marquee_icon_wish_list.png marquee_icon_wish_list@3x.png 44 44
marquee_icon_find.png marquee_icon_find@3x.png 44 44
marquee_icon_lottery.png marquee_icon_lottery@3x.png 44 44
marquee_icon_diamond_reward.png marquee_icon_diamond_reward@3x.png 44 44
marquee_bg_guard.png marquee_bg_guard@2x.png 300 30
live_waring.png live_waring@3x.png 16 16
popup_private_tag.png popup_private_tag@3x.png 60 60
weChat_new.png weChat_new@3x.png 24 24
alipay.png alipay@3x.png 24 24
social_system.png social_system@3x.png 48 48
social_visitor.png social_visitor@3x.png 48 48
follow_me_im_icon.png follow_me_im_icon@3x.png 48 48
greet_icon.png greet_icon@3x.png 48 48
call_history_icon.png call_history_icon@3x.png 48 48
im_blind_icon.png im_blind_icon@3x.png 48 48
uid_divider_point.png uid_divider_point@3x.png 3 3
guard_first.png guard_first@3x.png 24 24
guard_second.png guard_second@3x.png 24 24
guard_third.png guard_third@3x.png 24 24
live_room_muted.png live_room_muted@3x.png 28 28
chat_mic.png chat_mic@3x.png 14 14
chat_room_singing.png chat_room_singing@3x.png 40 14
auction_muted.png auction_muted@3x.png 18 18
seven_room_emoji.png seven_room_emoji@3x.png 37.5 37.5
lianmai.png lianmai@3x.png 26 26
voice_room_application.png voice_room_application@3x.png 37.5 37.5
private_voice_room_application.png private_voice_room_application@3x.png 37.5 37.5
room_ic_notice.png room_ic_notice@3x.png 16 16
basic_room_switch_chat.png basic_room_switch_chat@3x.png 48 48
basic_room_switch_ktv.png basic_room_switch_ktv@3x.png 48 48
basic_room_switch_bg.png basic_room_switch_bg@3x.png 48 48
chat_room_topic_icon.png chat_room_topic_icon@3x.png 16 16
chat_room_topic_random.png chat_room_topic_random@3x.png 28 28
chat_room_invite.png chat_room_invite@3x.png 36 36
live_rank_crown.png live_rank_crown@3x.png 20 20
weekly_gift_crown.png weekly_gift_crown@3x.png 20 20
weekly_gift_rank_icon.png weekly_gift_rank_icon@3x.png 20 20
blind_card_dislike.png blind_card_dislike@2x.png 107 107
blind_bottom_like.png blind_bottom_like@2x.png 107 107
match_avatar_female.png match_avatar_female@2x.png 120 120
match_avatar_male.png match_avatar_male@2x.png 120 120
level_tag_bg_1_9.png level_tag_bg_1_9@3x.png 34 16
level_tag_icon_1_9.png level_tag_icon_1_9@3x.png 12.5 12.5
level_tag_bg_10_24.png level_tag_bg_10_24@3x.png 34 16
level_tag_icon_10_24.png level_tag_icon_10_24@3x.png 12.5 12.5
level_tag_bg_25_39.png level_tag_bg_25_39@3x.png 34 16
level_tag_icon_25_39.png level_tag_icon_25_39@3x.png 12.5 12.5
level_tag_bg_40_59.png level_tag_bg_40_59@3x.png 34 16
level_tag_icon_40_59.png level_tag_icon_40_59@3x.png 12.5 12.5
level_tag_bg_60_79.png level_tag_bg_60_79@3x.png 34 16
level_tag_icon_60_79.png level_tag_icon_60_79@3x.png 12.5 12.5
level_tag_bg_80.png level_tag_bg_80@3x.png 34 16
level_tag_icon_80.png level_tag_icon_80@3x.png 12.5 12.5
noble_tag_1.png noble_tag_1@3x.png 42 16
noble_tag_2.png noble_tag_2@3x.png 42 16
noble_tag_4.png noble_tag_4@3x.png 42 16
noble_tag_8.png noble_tag_8@3x.png 42 16
noble_tag_16.png noble_tag_16@3x.png 42 16
noble_tag_32.png noble_tag_32@3x.png 42 16
on_live_three_bg.png on_live_three_bg@3x.png 80 80
on_live_seven_bg.png on_live_seven_bg@3x.png 80 80
home_blind_date.png home_blind_date@3x.png 80 80
home_making_friends.png home_making_friends@3x.png 80 80
tag_face_verified.png tag_face_verified@3x.png 56 16
mi_friend_card_tag.png mi_friend_card_tag@3x.png 38 14
mine_black_uploadIcon.png mine_black_uploadIcon@3x.png 80 80
chart_list_blank.png chart_list_blank@2x.png 141 141
choose_song_place_hold.png choose_song_place_hold@2x.png 141 141
sayhi_new_empty.png sayhi_new_empty@2x.png 141 141
invite_upload_avatar_new.png invite_upload_avatar_new@2x.png 141 141
im_no_group.png im_no_group@2x.png 141 141
system_news_empty.png system_news_empty@2x.png 141 141
club_talk_empty.png club_talk_empty@2x.png 141 141
noFriendsPlace.png noFriendsPlace@2x.png 141 141
like_me_place_hold.png like_me_place_hold@2x.png 141 141
live_rank_empty.png live_rank_empty@2x.png 141 141
auction_request_place_hold.png auction_request_place_hold@2x.png 120 120
no_application.png no_application@2x.png 141 141
black_list_empty.png black_list_empty@2x.png 141 141
load_failed.png load_failed@2x.png 141 141
no_network_icon.png no_network_icon@2x.png 180 149
blind_empty.png blind_empty@2x.png 176 176
blind_improve_information.png blind_improve_information@2x.png 163 155
add_friend_video.png add_friend_video@2x.png 140 140
account_found.png account_found@2x.png 180 150
hot_push_card_empty.png hot_push_card_empty@2x.png 141 141
qv_place_hold.png qv_place_hold@2x.png 141 141
record_place_hold.png record_place_hold@2x.png 141 141
update_header.png update_header@2x.png 290 130
location_guide_header.png location_guide_header@2x.png 290 130
invite_become_head.png invite_become_head@2x.png 290 130
add_friend_voice_bg.png add_friend_voice_bg@2x.png 320 176
add_friend_image_bg.png add_friend_image_bg@2x.png 320 176
new_year_dialog_bg.png new_year_dialog_bg@2x.png 375 436
new_year_dialog_btn.png new_year_dialog_btn@3x.png 201 63
new_year_icon_first.png new_year_icon_first@3x.png 24 24
new_year_icon_second.png new_year_icon_second@3x.png 24 24
new_year_icon_third.png new_year_icon_third@3x.png 24 24
first_pay_dialog_bg.png first_pay_dialog_bg@2x.png 310 456
first_pay_success.png first_pay_success@2x.png 120 96
first_charge_ad.png first_charge_ad@2x.png 290 472
first_charge_ad_button.png first_charge_ad_button@2x.png 228 52
background.png background.png 375 667
private_voice_room_animate_background.png private_voice_room_animate_background.png 375 375
birthday_bg.png birthday_bg.png 375 667
bg_webview.png bg_webview.png 375 500
bg_webview_turntable.png bg_webview_turntable.png 375 500
live_room_request_music_pop_bg.png live_room_request_music_pop_bg.png 375 546
banner_default.png banner_default@2x.png 343 88
loading.png loading@2x.png 120 120
avatar_default.png avatar_default@2x.png 120 120
angel_room_start_angel_bg.png angel_room_start_angel_bg.png 375 812
angel_room_one_angel_bg.png angel_room_one_angel_bg.png 375 812
angel_room_two_angel_bg.png angel_room_two_angel_bg.png 375 812
angel_room_rank_list_btn_normal_bg.png angel_room_rank_list_btn_normal_bg@3x.png 234 44
angel_room_rank_list_btn_one_bg.png angel_room_rank_list_btn_one_bg@3x.png 234 44
angel_room_rank_list_btn_bg.png angel_room_rank_list_btn_bg@3x.png 234 44
imperial_crown.png imperial_crown@3x.png 26 26
rank_first.png rank_first@3x.png 62 16
rank_second.png rank_second@3x.png 62 16
angel_hot_bg.png angel_hot_bg@3x.png 58 16
angel_room_rank_list_item_best_bg.png angel_room_rank_list_item_best_bg@2x.png 310 92
angel_room_angel_empty.png angel_room_angel_empty@2x.png 141 141
new_index_tab_live.png new_index_tab_live@3x.png 28 28
new_index_tab_select_live.png new_index_tab_select_live@3x.png 28 28
new_index_tab_reward.png new_index_tab_reward@3x.png 28 28
new_index_tab_select_reward.png new_index_tab_select_reward@3x.png 28 28
new_index_tab_social.png new_index_tab_social@3x.png 28 28
new_index_tab_select_social.png new_index_tab_select_social@3x.png 28 28
new_index_tab_attention.png new_index_tab_attention@3x.png 28 28
new_index_tab_select_attention.png new_index_tab_select_attention@3x.png 28 28
new_index_tab_quelvar.png new_index_tab_quelvar@3x.png 28 28
new_index_tab_select_quelvar.png new_index_tab_select_quelvar@3x.png 28 28
login_logo.png login_logo@3x.png 375 110
login_new_logo.png login_new_logo@3x.png 375 100
login_new_bg_img.png login_new_bg_img@2x.png 375 812
login_people.png login_people@3x.png 375 220
login_cover.png login_cover.png 375 667
loading_splash_focus.png loading_splash_focus@3x.png 64 64
wechat_login.png wechat_login@3x.png 48 48
apple_login_icon.png apple_login_icon@3x.png 48 48
phone_login_arrow.png phone_login_arrow@3x.png 24 24
phone_login_arrow_new.png phone_login_arrow_new@3x.png 24 24
login_phone_clean.png login_phone_clean@3x.png 20 20
login_phone_clean_new.png login_phone_clean_new@3x.png 20 20
login_index_protocol_select.png login_index_protocol_select@3x.png 16 16
login_index_protocol_un_select.png login_index_protocol_un_select@3x.png 16 16
login_index_protocol_select_new.png login_index_protocol_select_new@3x.png 16 16
login_index_protocol_un_select_new.png login_index_protocol_un_select_new@3x.png 16 16
login_index_protocol_tips.png login_index_protocol_tips@3x.png 175 40
login_loading.png login_loading@3x.png 33 33
login_complete.png login_complete@3x.png 96 96
phone_code_search.png phone_code_search@3x.png 20 20
close_account_not_enough_tip.png close_account_not_enough_tip@3x.png 80 80
face_verify_success.png face_verify_success@3x.png 150 150
face_verify_fail.png face_verify_fail@3x.png 150 150
login_introduce_all_follow.png login_introduce_all_follow@3x.png 30 30
login_introduce_cancle_follow.png login_introduce_cancle_follow@3x.png 30 30
registered_male_on.png registered_male_on@3x.png 90 90
registered_female_on.png registered_female_on@3x.png 90 90
register_random_name.png register_random_name@3x.png 24 24
avatar_sample.png avatar_sample@3x.png 327 112
invite_upload_icon.png invite_upload_icon@3x.png 140 118
ab_upload_avatar_pick.png ab_upload_avatar_pick@3x.png 210 177
avatar_sample_male.png avatar_sample_male@3x.png 327 112
invite_upload_icon_male.png invite_upload_icon_male@3x.png 140 118
ab_upload_avatar_pick_male.png ab_upload_avatar_pick_male@3x.png 210 177
wx_session.png wx_session@3x.png 54 54
wx_timeline.png wx_timeline@3x.png 54 54
share_btn_session.png share_btn_session@3x.png 54 54
share_btn_timeline.png share_btn_timeline@3x.png 54 54
share_btn_corner.png share_btn_corner@3x.png 54 54
auction_shared_friends.png auction_shared_friends@3x.png 54 54
auction_shared_call_together.png auction_shared_call_together@3x.png 54 54
auction_shared_call_together_hint.png auction_shared_call_together_hint@3x.png 54 54
auction_more_friends.png auction_more_friends@3x.png 54 54
share_reward_envelope.png share_reward_envelope@3x.png 132 132
share_reward_diamond.png share_reward_diamond@3x.png 132 132
share_get_match_count.png share_get_match_count@3x.png 56 20
quick_start_live.png quick_start_live@3x.png 34 34
quick_enter_room.png quick_enter_room@3x.png 34 34
near_by_down_indicator.png near_by_down_indicator@3x.png 10 10
near_by_down_indicator_sel.png near_by_down_indicator_sel@3x.png 10 10
hot_push_ing.png hot_push_ing@3x.png 79 20
seven_room_empty.png seven_room_empty@3x.png 28 28
live_card_official.png live_card_official@3x.png 49 20
live_card_birthday_tag.png live_card_birthday_tag@3x.png 83 20
live_card_angel_tag.png live_card_angel_tag@3x.png 83 20
auciton_live_card_icon.png auciton_live_card_icon@3x.png 80 20
live_card_private.png live_card_private@3x.png 83 20
live_card_voice_tag.png live_card_voice_tag@3x.png 83 20
live_card_weekly_star.png live_card_weekly_star@3x.png 83 20
live_card_choose_song.png live_card_choose_song@3x.png 65 20
live_card_seven.png live_card_seven@3x.png 83 20
live_card_seven_game.png live_card_seven_game@3x.png 83 20
brown_rank_icon.png brown_rank_icon@3x.png 12 12
yellow_rank_icon.png yellow_rank_icon@3x.png 12 12
black_rank_icon.png black_rank_icon@3x.png 12 12
live_card_voice_bg.png live_card_voice_bg@2x.png 172 90
chat_open_room_yellow.png chat_open_room_yellow@2x.png 170 199
chat_open_room_blue.png chat_open_room_blue@2x.png 170 199
chat_open_room_red.png chat_open_room_red@2x.png 170 199
chat_open_room_fan.png chat_open_room_fan@2x.png 170 199
chat_open_room_chat.png chat_open_room_chat@3x.png 42 20
chat_open_room_ktv.png chat_open_room_ktv@3x.png 42 20
chat_open_room_chat_small.png chat_open_room_chat_small@3x.png 34 16
chat_open_room_ktv_small.png chat_open_room_ktv_small@3x.png 34 16
chat_list_more.png chat_list_more@3x.png 12 12
search_delete_icon.png search_delete_icon@3x.png 16 16
chart_list_woman.png chart_list_woman@3x.png 10 10
chart_list_man.png chart_list_man@3x.png 10 10
chat_room_list_man_icon.png chat_room_list_man_icon@3x.png 16 16
banner_rich_background.png banner_rich_background@2x.png 351 90
banner_rich_champion.png banner_rich_champion@3x.png 54 62
banner_rich_secondplace.png banner_rich_secondplace@3x.png 54 62
banner_rich_thirdplace.png banner_rich_thirdplace@3x.png 54 62
banner_rich_champion_avatar.png banner_rich_champion_avatar@3x.png 44 44
banner_rich_secondplace_avatar.png banner_rich_secondplace_avatar@3x.png 44 44
banner_rich_thirdplace_avatar.png banner_rich_thirdplace_avatar@3x.png 44 44
chat_open_room_bg.png chat_open_room_bg.png 375 812
chat_open_room_dice.png chat_open_room_dice@3x.png 24 24
live_room_big_bg.png live_room_big_bg@2x.png 184 357
live_room_small_bg.png live_room_small_bg@2x.png 176 176
live_room_female_place_holder.png live_room_female_place_holder@3x.png 184 357
live_room_male_place_holder.png live_room_male_place_holder@3x.png 176 176
live_room_apply_mic.png live_room_apply_mic@3x.png 18 17
room_win_two_bg.png room_win_two_bg@3x.png 192 68
room_win_five_bg.png room_win_five_bg@3x.png 192 68
live_room_recommend_btn.png live_room_recommend_btn@3x.png 32 67
live_room_kick_off_user.png live_room_kick_off_user@3x.png 30 30
bixin.png bixin@3x.png 30 30
gift.png gift@3x.png 30 30
charm_new_icon.png charm_new_icon@3x.png 11 11
share_room.png share_room@3x.png 37.5 37.5
live_room_red_bag.png live_room_red_bag@3x.png 37.5 37.5
red_packet_btn.png red_packet_btn@3x.png 37.5 37.5
red_packet_lucky.png red_packet_lucky@3x.png 72 18
task_red_room.png task_red_room@3x.png 37.5 37.5
live_room_duration_task.png live_room_duration_task@3x.png 37.5 37.5
recharge_lottery.png recharge_lottery@3x.png 37.5 37.5
task_red_index.png task_red_index@3x.png 32 32
task_red_hn.png task_red_hn@3x.png 32 32
message.png message@3x.png 37.5 37.5
live_room_host_reward_place_hold.png live_room_host_reward_place_hold@3x.png 120 150
rect.png rect@3x.png 60 60
lianmai_microphone.png lianmai_microphone@3x.png 14 14
lianmai_small.png lianmai_small@3x.png 14 14
chat_request_btn.png chat_request_btn@3x.png 44 44
shield_modal_normal.png shield_modal_normal@3x.png 12 12
shield_modal_select.png shield_modal_select@3x.png 12 12
invite_pop_bg.png invite_pop_bg@2x.png 290 165.5
private_invite_cancel.png private_invite_cancel@3x.png 56 56
private_room_tag_gray_icon.png private_room_tag_gray_icon@3x.png 20 20
private_voice_room_tag_gray_icon.png private_voice_room_tag_gray_icon@3x.png 20 20
live_room_down.png live_room_down@3x.png 10 6
tag_newbie.png tag_newbie@3x.png 38 16
ktv_change_song_icon.png ktv_change_song_icon@3x.png 16 16
ktv_song_set_voice.png ktv_song_set_voice@3x.png 16 16
ktv_song_applause.png ktv_song_applause@3x.png 16 16
ktv_sing_song_icon.png ktv_sing_song_icon@3x.png 16 16
change_song.png change_song@3x.png 14 14
song_search_icon.png song_search_icon@3x.png 20 20
song_search_close.png song_search_close@3x.png 20 20
search_history_icon.png search_history_icon@3x.png 20 20
search_history_close.png search_history_close@3x.png 20 20
live_room_request_music_bg.png live_room_request_music_bg.png 375 812
live_room_choose_song_router_bg.png live_room_choose_song_router_bg@3x.png 70 42
live_room_choose_song_host_tip.png live_room_choose_song_host_tip@3x.png 36 17
live_room_choose_song_icon.png live_room_choose_song_icon@3x.png 31 17
live_room_insert_song_icon.png live_room_insert_song_icon@3x.png 32 17
live_room_tool_open_sing.png live_room_tool_open_sing@3x.png 36 36
live_room_tool_sing_set.png live_room_tool_sing_set@3x.png 36 36
live_room_tool_close_sing.png live_room_tool_close_sing@3x.png 36 36
live_request_music_setting_icon.png live_request_music_setting_icon@3x.png 20 20
live_room_edit_insert_progress_icon.png live_room_edit_insert_progress_icon@3x.png 14 14
live_request_music_item_bg.png live_request_music_item_bg@3x.png 343 108
live_choose_song_order_gift_bg.png live_choose_song_order_gift_bg@3x.png 343 92
live_request_music_close_input_icon.png live_request_music_close_input_icon@3x.png 16 16
live_request_music_move_arrow_icon.png live_request_music_move_arrow_icon@3x.png 14 14
live_room_choose_song_play_now_bg.png live_room_choose_song_play_now_bg@3x.png 291 169
live_choose_song_play_person_icon.png live_choose_song_play_person_icon@3x.png 34 14
live_request_music_waiting_one.png live_request_music_waiting_one@3x.png 125 125
live_request_music_waiting_two.png live_request_music_waiting_two@3x.png 125 125
live_request_music_waiting_three.png live_request_music_waiting_three@3x.png 125 125
live_request_music_waiting_four.png live_request_music_waiting_four@3x.png 125 125
live_request_music_waiting_five.png live_request_music_waiting_five@3x.png 125 125
live_request_music_waiting_six.png live_request_music_waiting_six@3x.png 125 125
live_request_music_waiting_seven.png live_request_music_waiting_seven@3x.png 125 125
live_request_music_waiting_eight.png live_request_music_waiting_eight@3x.png 125 125
live_request_music_waiting_nine.png live_request_music_waiting_nine@3x.png 125 125
live_request_music_waiting_ten.png live_request_music_waiting_ten@3x.png 125 125
live_request_music_out_request_guide.png live_request_music_out_request_guide@2x.png 375 264
live_request_music_in_request_guide.png live_request_music_in_request_guide@2x.png 375 269
live_request_music_do_music_guide.png live_request_music_do_music_guide@2x.png 375 301
open_room_share_corner.png open_room_share_corner@3x.png 40 40
open_room_share_session.png open_room_share_session@3x.png 40 40
open_room_share_timeline.png open_room_share_timeline@3x.png 40 40
open_room_type_indicator.png open_room_type_indicator@3x.png 12 6
auction_open_room_tip_icon.png auction_open_room_tip_icon@3x.png 198.5 55.5
voice_room_bg.png voice_room_bg.png 375 812
agreement_introduce.png agreement_introduce@3x.png 55 55
open_room_ic_beauty.png open_room_ic_beauty@3x.png 30 30
open_room_ic_beauty_reset.png open_room_ic_beauty_reset@3x.png 16 16
beauty_ic_white.png beauty_ic_white@3x.png 26 26
beauty_ic_smooth.png beauty_ic_smooth@3x.png 26 26
beauty_ic_eye_enlarge.png beauty_ic_eye_enlarge@3x.png 26 26
beauty_ic_face_thin.png beauty_ic_face_thin@3x.png 26 26
time.png time@3x.png 16 16
user.png user@3x.png 16 16
playroom_auction_bg.png playroom_auction_bg@2x.png 375 812
play_room_close_more.png play_room_close_more@3x.png 30 30
play_room_leave_room.png play_room_leave_room@3x.png 60 60
play_room_leave_seat.png play_room_leave_seat@3x.png 60 60
play_room_close_room.png play_room_close_room@3x.png 60 60
auction_select_female.png auction_select_female@3x.png 50 50
auction_select_male.png auction_select_male@3x.png 50 50
auction_request_btn.png auction_request_btn@3x.png 54 54
auction_info_seat_bg.png auction_info_seat_bg@2x.png 355 146
auction_info_avatar_bg.png auction_info_avatar_bg@3x.png 140 120
auction_info_bg.png auction_info_bg@3x.png 170 27
auction_notice_icon.png auction_notice_icon@3x.png 34 34
auction_notice_check.png auction_notice_check@3x.png 14 14
auction_rank_tip.png auction_rank_tip@3x.png 18 60
auction_guest_tips.png auction_guest_tips@3x.png 18 60
auction_avatar_bg_1.png auction_avatar_bg_1@3x.png 62 62
auction_rank_tips_1.png auction_rank_tips_1@3x.png 30 23
auction_avatar_bg_2.png auction_avatar_bg_2@3x.png 62 62
auction_rank_tips_2.png auction_rank_tips_2@3x.png 30 23
auction_avatar_bg_3.png auction_avatar_bg_3@3x.png 62 62
auction_rank_tips_3.png auction_rank_tips_3@3x.png 30 23
auction_rank_tips_4.png auction_rank_tips_4@3x.png 16 12
auction_rank_tips_5.png auction_rank_tips_5@3x.png 16 12
auction_rank_tips_6.png auction_rank_tips_6@3x.png 16 12
auction_guest_seat_bg.png auction_guest_seat_bg@3x.png 96 76
auction_guest_avatar_bg.png auction_guest_avatar_bg@3x.png 46 46
auction_seat_bg.png auction_seat_bg@3x.png 44 44
auction_guest_lock_icon.png auction_guest_lock_icon@3x.png 20 20
auction_guest_hint_icon.png auction_guest_hint_icon@3x.png 20 20
auction_guest_hint_icon_2.png auction_guest_hint_icon_2@3x.png 20 20
auction_countdown_3.png auction_countdown_3@3x.png 200 200
auction_countdown_2.png auction_countdown_2@3x.png 200 200
auction_countdown_1.png auction_countdown_1@3x.png 200 200
auction_vol_ray_bg.png auction_vol_ray_bg.png 375 375
auction_vol_bg.png auction_vol_bg@2x.png 375 375
auction_vol_error_bg.png auction_vol_error_bg@2x.png 375 375
auction_reward_bg.png auction_reward_bg.png 340 340
auction_reward_text.png auction_reward_text@3x.png 240 72
auction_light_1.png auction_light_1@3x.png 108 110
auction_light_2.png auction_light_2@3x.png 108 110
auction_light_3.png auction_light_3@3x.png 108 110
auction_light_4.png auction_light_4@3x.png 108 110
auction_vol_btn.png auction_vol_btn@3x.png 44 44
auciton_vol_error_btn.png auciton_vol_error_btn@3x.png 44 44
auction_finish.png auction_finish@3x.png 44 44
auction_rank_tips.png auction_rank_tips@3x.png 34 34
room_message_king_left.png room_message_king_left@3x.png 30 30
room_message_king_right.png room_message_king_right@3x.png 30 30
room_message_duke_right.png room_message_duke_right@3x.png 30 30
live_room_guard_who.png live_room_guard_who@3x.png 16 16
live_lover_flag.png live_lover_flag@3x.png 16 16
report_icon.png report_icon@3x.png 16 16
live_room_change_gender.png live_room_change_gender@3x.png 12 12
red_packet_bill_icon.png red_packet_bill_icon@3x.png 17 17
public_screen_rank_hot.png public_screen_rank_hot@3x.png 16 16
public_rank_empty.png public_rank_empty@3x.png 36 36
room_seven_singing.png room_seven_singing@3x.png 44 14
room_seven_wait_sing.png room_seven_wait_sing@3x.png 44 14
scrawl_backout.png scrawl_backout@3x.png 30 30
scrawl_backout_gary.png scrawl_backout_gary@3x.png 30 30
scrawl_delete.png scrawl_delete@3x.png 30 30
scrawl_delete_gary.png scrawl_delete_gary@3x.png 30 30
gift_continue_send.png gift_continue_send@3x.png 46 46
gift_bag_place_hold.png gift_bag_place_hold@2x.png 120 120
gift_wrap_bag_normal.png gift_wrap_bag_normal@2x.png 120 120
im_packet_received.png im_packet_received@3x.png 60 60
im_packet_overdue.png im_packet_overdue@3x.png 60 60
im_get_gold_icon.png im_get_gold_icon@3x.png 20 20
gift_wrap_bag.png gift_wrap_bag@3x.png 16 16
gift_box_first_frame.png gift_box_first_frame@3x.png 37.5 37.5
user_level_default.png user_level_default@3x.png 30 30
user_level_1.png user_level_1@3x.png 30 30
user_level_2.png user_level_2@3x.png 30 30
user_level_3.png user_level_3@3x.png 30 30
user_level_4.png user_level_4@3x.png 30 30
user_level_5.png user_level_5@3x.png 30 30
live_room_gift_wall.png live_room_gift_wall@3x.png 30 30
couple_card_tag.png couple_card_tag@3x.png 30 30
noble_card_ground_4.png noble_card_ground_4@2x.png 375 150
noble_card_ground_8.png noble_card_ground_8@2x.png 375 150
noble_card_ground_16.png noble_card_ground_16@2x.png 375 150
noble_card_ground_32.png noble_card_ground_32@2x.png 375 150
noble_card_wings_4.png noble_card_wings_4@2x.png 375 100
noble_card_wings_8.png noble_card_wings_8@2x.png 375 100
noble_card_wings_16.png noble_card_wings_16@2x.png 375 100
noble_card_wings_32.png noble_card_wings_32@2x.png 375 100
charm_icon.png charm_icon@3x.png 16 16
glory_icon.png glory_icon@3x.png 16 16
guard_bg.png guard_bg@2x.png 375 361
guard_first_circle.png guard_first_circle@3x.png 86 86
guard_second_circle.png guard_second_circle@3x.png 64 64
guard_third_circle.png guard_third_circle@3x.png 64 64
guard_first_rank.png guard_first_rank@2x.png 97 224
guard_second_rank.png guard_second_rank@2x.png 89 224
guard_third_rank.png guard_third_rank@2x.png 89 224
guard_crown.png guard_crown@3x.png 42 42
angel_avatar.png angel_avatar@3x.png 140 140
hidden_guard_name_top.png hidden_guard_name_top@3x.png 73 38
hidden_guard_name.png hidden_guard_name@3x.png 92.5 20
noble_icon_1.png noble_icon_1@2x.png 144 144
noble_icon_2.png noble_icon_2@2x.png 144 144
noble_icon_4.png noble_icon_4@2x.png 144 144
noble_icon_8.png noble_icon_8@2x.png 144 144
noble_icon_16.png noble_icon_16@2x.png 144 144
noble_icon_32.png noble_icon_32@2x.png 144 144
noble_privilege_1.png noble_privilege_1@3x.png 50 50
noble_privilege_2.png noble_privilege_2@3x.png 50 50
noble_privilege_3.png noble_privilege_3@3x.png 50 50
noble_privilege_4.png noble_privilege_4@3x.png 50 50
noble_privilege_5.png noble_privilege_5@3x.png 50 50
noble_privilege_6.png noble_privilege_6@3x.png 50 50
noble_privilege_7.png noble_privilege_7@3x.png 50 50
noble_privilege_8.png noble_privilege_8@3x.png 50 50
noble_privilege_9.png noble_privilege_9@3x.png 50 50
noble_privilege_10.png noble_privilege_10@3x.png 50 50
noble_privilege_11.png noble_privilege_11@3x.png 50 50
nobility_recharge_tip.png nobility_recharge_tip@3x.png 34 17
nobility_recharge_bg.png nobility_recharge_bg@2x.png 315 470
private_vip_popup_bg.png private_vip_popup_bg@2x.png 375 188
private_vip_enter_icon.png private_vip_enter_icon@3x.png 29 29
private_vip_popup_lianmai.png private_vip_popup_lianmai@3x.png 40 40
private_vip_popup_duration.png private_vip_popup_duration@3x.png 40 40
private_vip_popup_specify.png private_vip_popup_specify@3x.png 40 40
private_vip_popup_blind.png private_vip_popup_blind@3x.png 40 40
private_vip_popup_advisory.png private_vip_popup_advisory@3x.png 40 40
exclusive_matchmaker_complete.png exclusive_matchmaker_complete@3x.png 20 20
exclusive_matchmaker_money.png exclusive_matchmaker_money@3x.png 20 20
live_room_emoji_tools.png live_room_emoji_tools@3x.png 37.5 37.5
live_room_emoji_message.png live_room_emoji_message@3x.png 37.5 37.5
host_task_icon.png host_task_icon@3x.png 37.5 37.5
room_ic_invite.png room_ic_invite@3x.png 36 36
room_ic_beauty.png room_ic_beauty@3x.png 36 36
live_room_tool_redbag.png live_room_tool_redbag@3x.png 36 36
wish_list.png wish_list@3x.png 36 36
room_ic_room_info.png room_ic_room_info@3x.png 36 36
room_ic_auction_explain.png room_ic_auction_explain@3x.png 36 36
room_ic_notice_big.png room_ic_notice_big@3x.png 36 36
convert_to_birthday_black.png convert_to_birthday_black@3x.png 36 36
convert_to_birthday_light.png convert_to_birthday_light@3x.png 36 36
convert_to_company_tools.png convert_to_company_tools@3x.png 36 36
convert_to_private_tools.png convert_to_private_tools@3x.png 36 36
hot_push_card_icon.png hot_push_card_icon@3x.png 36 36
manager_user.png manager_user@3x.png 36 36
manager_operation.png manager_operation@3x.png 36 36
manager_stick.png manager_stick@3x.png 36 36
manager_master.png manager_master@3x.png 36 36
manager_private_vip.png manager_private_vip@3x.png 36 36
room_ic_host_task.png room_ic_host_task@3x.png 36 36
task_red.png task_red@3x.png 36 36
live_room_role_reward_icon.png live_room_role_reward_icon@3x.png 53 53
live_room_role_host_task_icon.png live_room_role_host_task_icon@3x.png 53 53
live_room_audi_task_icon.png live_room_audi_task_icon@3x.png 53 53
live_room_tool_female_liveduration_icon.png live_room_tool_female_liveduration_icon@3x.png 53 53
live_room_tool_one_vip_icon.png live_room_tool_one_vip_icon@3x.png 53 53
chat_room_turntable.png chat_room_turntable@3x.png 53 53
chat_room_egg.png chat_room_egg@3x.png 53 53
auction_icon.png auction_icon@3x.png 53 53
im_quick_chat_flag.png im_quick_chat_flag@3x.png 79 84
live_room_toolbox_move_guide.png live_room_toolbox_move_guide@3x.png 232 118
pay_diamond_new.png pay_diamond_new@2x.png 351 124
diamond_exchange_dia.png diamond_exchange_dia@3x.png 28 28
diamond_question.png diamond_question@3x.png 28 28
gift_bag_down_indicator.png gift_bag_down_indicator@3x.png 197 40.5
exchange_diamond_top_bg.png exchange_diamond_top_bg@2x.png 300 100
exchange_diamond_bottom_choose.png exchange_diamond_bottom_choose@3x.png 15 7
vip_pay_banner_name.png vip_pay_banner_name@2x.png 375 215
vip_pay_banner_gift.png vip_pay_banner_gift@2x.png 375 215
vip_pay_banner_message.png vip_pay_banner_message@2x.png 375 215
vip_pay_banner_like.png vip_pay_banner_like@2x.png 375 215
vip_pay_banner_notice.png vip_pay_banner_notice@2x.png 375 215
vip_pay_black_choose.png vip_pay_black_choose@3x.png 30 30
vip_pay_white_choose.png vip_pay_white_choose@3x.png 30 30
sign_in_vip_select.png sign_in_vip_select@3x.png 20 20
sign_in_vip_normal.png sign_in_vip_normal@3x.png 20 20
promote_system_popup.png promote_system_popup@2x.png 315 420
promote_system_popup_title.png promote_system_popup_title@3x.png 255 44
balance_top_bg.png balance_top_bg@2x.png 347 242
balance_top_bag.png balance_top_bag@3x.png 104 92
personal_red_bag_cash.png personal_red_bag_cash@2x.png 347 186
coin_show_tip.png coin_show_tip@3x.png 14 14
wallet_exchange.png wallet_exchange@2x.png 300 95
profit_detail_top.png profit_detail_top@2x.png 347 132
activity_wallet_top.png activity_wallet_top@2x.png 347 132
profit_draw_bg.png profit_draw_bg@3x.png 82 28
profit_wallet_next.png profit_wallet_next@3x.png 10 10
profit_wallet_auth.png profit_wallet_auth@3x.png 28 28
profit_wallet_zhi.png profit_wallet_zhi@3x.png 28 28
profit_follow_wechat.png profit_follow_wechat@3x.png 28 28
activity_package_bg.png activity_package_bg@3x.png 24 18
activity_card_top_bg.png activity_card_top_bg@3x.png 46 17
cash_draw_dialog_head.png cash_draw_dialog_head@2x.png 300 122
cash_draw_three.png cash_draw_three@3x.png 44 44
cash_draw_two.png cash_draw_two@3x.png 44 44
cash_draw_one.png cash_draw_one@3x.png 44 44
month_down_indicator.png month_down_indicator@3x.png 18 18
month_up_indicator.png month_up_indicator@3x.png 18 18
guard_sign.png guard_sign@3x.png 30 30
icon_alert.png icon_alert@3x.png 80 80
hot_push_card_bg.png hot_push_card_bg@2x.png 343 124
live_say_love_leg.png live_say_love_leg@2x.png 375 48
live_say_love_last_heart.png live_say_love_last_heart@3x.png 64 62
live_room_say_love_expand.png live_room_say_love_expand@3x.png 64 62
live_say_love_pop_heart.png live_say_love_pop_heart@3x.png 40 40
live_say_love_pop_bg.png live_say_love_pop_bg@2x.png 291 364
dynamic_like.png dynamic_like@3x.png 40 40
dynamic_unlike.png dynamic_unlike@3x.png 40 40
dynamic_unlike_white.png dynamic_unlike_white@3x.png 40 40
dynamic_comment.png dynamic_comment@3x.png 40 40
dynamic_comment_white.png dynamic_comment_white@3x.png 40 40
dynamic_emoji.png dynamic_emoji@3x.png 40 40
dynamic_keybroad.png dynamic_keybroad@3x.png 40 40
dynamic_show_dialog.png dynamic_show_dialog@3x.png 40 40
dynamic_more_new.png dynamic_more_new@3x.png 30 30
dynamic_location_pos.png dynamic_location_pos@3x.png 15 15
dynamic_location_arrow.png dynamic_location_arrow@3x.png 12 12
dynamic_topic_icon.png dynamic_topic_icon@3x.png 13 13
good_friends_bg.png good_friends_bg@3x.png 38 16
follows_other_bg.png follows_other_bg@3x.png 38 16
dynamic_attention.png dynamic_attention@3x.png 52 52
dynamic_send_msg.png dynamic_send_msg@3x.png 52 52
dynamic_say_hello.png dynamic_say_hello@3x.png 52 52
dynamic_no_interest.png dynamic_no_interest@3x.png 52 52
dynamic_report.png dynamic_report@3x.png 52 52
near_action_top_topic.png near_action_top_topic@2x.png 375 230
near_action_top_place.png near_action_top_place@2x.png 375 230
dynamic_mine_bg.png dynamic_mine_bg@2x.png 375 240
topic_tip.png topic_tip@3x.png 28 28
place_tip.png place_tip@3x.png 28 28
im_share_bg.png im_share_bg@2x.png 244 196
taste_boy.png taste_boy@3x.png 24 24
taste_girl.png taste_girl@3x.png 24 24
corner_reward_icon.png corner_reward_icon@3x.png 60 60
corner_reward_icon_old.png corner_reward_icon_old@3x.png 60 60
corner_get_reward_icon.png corner_get_reward_icon@3x.png 60 60
corner_avatar_default.png corner_avatar_default@3x.png 20 20
mine_dynamic.png mine_dynamic@3x.png 24 24
mine_attest.png mine_attest@3x.png 24 24
mine_mentor.png mine_mentor@3x.png 24 24
mine_promote.png mine_promote@3x.png 24 24
mine_invite.png mine_invite@3x.png 24 24
mine_task.png mine_task@3x.png 24 24
mine_matchmaker.png mine_matchmaker@3x.png 24 24
mine_level.png mine_level@3x.png 24 24
mine_vip.png mine_vip@3x.png 24 24
mine_older_vip.png mine_older_vip@3x.png 24 24
mine_gift_wall.png mine_gift_wall@3x.png 24 24
mine_guard.png mine_guard@3x.png 24 24
mine_noble.png mine_noble@3x.png 24 24
mine_setup.png mine_setup@3x.png 24 24
mine_qualification.png mine_qualification@3x.png 24 24
mine_admin.png mine_admin@3x.png 24 24
personal_hot.png personal_hot@3x.png 22 22
personal_vip_tag.png personal_vip_tag@3x.png 18 18
personal_copy.png personal_copy@3x.png 26 15
personal_balance_card_icon.png personal_balance_card_icon@3x.png 32 32
personal_wallet_card_icon.png personal_wallet_card_icon@3x.png 32 32
host_center.png host_center@3x.png 167 69
master_disciple.png master_disciple@3x.png 167 69
personal_match_maker_center.png personal_match_maker_center@3x.png 136 20
hn_recall.png hn_recall@3x.png 57 57
mine_apply_host.png mine_apply_host@3x.png 57 57
yl_apply_icon.png yl_apply_icon@3x.png 57 57
master_management.png master_management@3x.png 320 105
evaluation_detail_bg.png evaluation_detail_bg@2x.png 375 345
evaluation_rule.png evaluation_rule@3x.png 375 252.5
host_evaluation_enter.png host_evaluation_enter@3x.png 16 16
ip_male.png ip_male@3x.png 40 40
account_bind.png account_bind@3x.png 16 16
blackList.png blackList@3x.png 16 16
privacy.png privacy@3x.png 16 16
settings_ic_beauty.png settings_ic_beauty@3x.png 16 16
setup_network_diagnose.png setup_network_diagnose@3x.png 16 16
setup_update.png setup_update@3x.png 16 16
setup_agreement.png setup_agreement@3x.png 16 16
setup_private.png setup_private@3x.png 16 16
comment_app_start.png comment_app_start@3x.png 16 16
setup_warning.png setup_warning@3x.png 16 16
safeAreaDetail.png safeAreaDetail@3x.png 16 16
set_quit_new.png set_quit_new@3x.png 16 16
authentication_bind_phone.png authentication_bind_phone@3x.png 16 16
authentication_phone_lock.png authentication_phone_lock@3x.png 12 12
private_video_selected.png private_video_selected@3x.png 16 16
private_video_unselected.png private_video_unselected@3x.png 16 16
img_video_call_privacy_setting_guide.png img_video_call_privacy_setting_guide@3x.png 375 164
logo.png logo@3x.png 96 96
base_assest_head.png base_assest_head@3x.png 52 52
base_attest_friend.png base_attest_friend@3x.png 52 52
base_attest_recommend.png base_attest_recommend@3x.png 52 52
high_attest_head.png high_attest_head@3x.png 52 52
high_attest_friend.png high_attest_friend@3x.png 52 52
high_attest_recommend.png high_attest_recommend@3x.png 52 52
attest_shield.png attest_shield@3x.png 220 170
face_verify_banner.png face_verify_banner@2x.png 343 200
checkbox_checked.png checkbox_checked@3x.png 20 20
checkbox_normal.png checkbox_normal@3x.png 20 20
notification_permissions_bg.png notification_permissions_bg@2x.png 290 136
comment_thumb_up.png comment_thumb_up@2x.png 290 136
invite_upload_head.png invite_upload_head@2x.png 290 136
friends_guide.png friends_guide@3x.png 48 48
real_name_authenciation_top.png real_name_authenciation_top@2x.png 290 136
blind_date_pop_bg.png blind_date_pop_bg@2x.png 290 136
clock_dialog_head.png clock_dialog_head@2x.png 290 136
clock_dialog_done.png clock_dialog_done@2x.png 290 136
clock_tip1.png clock_tip1@3x.png 34 34
clock_tip2.png clock_tip2@3x.png 34 34
clock_tip3.png clock_tip3@3x.png 34 34
personal_buy_vip_dialog_bg.png personal_buy_vip_dialog_bg@3x.png 300 118
personal_buy_vip_dialog_visitor_icon.png personal_buy_vip_dialog_visitor_icon@3x.png 40 40
personal_buy_vip_dialog_liked_me_icon.png personal_buy_vip_dialog_liked_me_icon@3x.png 40 40
personal_buy_vip_dialog_advanced_filter_icon.png personal_buy_vip_dialog_advanced_filter_icon@3x.png 40 40
personal_buy_vip_dialog_friends_limit_icon.png personal_buy_vip_dialog_friends_limit_icon@3x.png 40 40
live_room_gift_bag_icon.png live_room_gift_bag_icon@3x.png 37.5 37.5
task_center_gift_reward.png task_center_gift_reward@3x.png 120 120
reward_gift_back.png reward_gift_back@2x.png 375 420
reward_gift_front.png reward_gift_front@3x.png 280 330
visitor_frost.png visitor_frost@3x.png 180 26
social_visitor_head_bg.png social_visitor_head_bg@2x.png 375 200
visitor_lock.png visitor_lock@2x.png 375 300
visitor_tips.png visitor_tips@2x.png 300 140
intimacy_unlock_status_icon.png intimacy_unlock_status_icon@3x.png 21 21
intimacy_lock.png intimacy_lock@3x.png 28 28
intimacy_btn.png intimacy_btn@3x.png 46 18
personal_question.png personal_question@3x.png 20 20
intimacy_reward_card.png intimacy_reward_card@3x.png 50.5 50.5
matchmaker_task_bg.png matchmaker_task_bg@2x.png 350 439
matchmaker_task_btn.png matchmaker_task_btn@2x.png 214 50
matchmaker_task_random_wait.png matchmaker_task_random_wait@3x.png 40 40
matchmaker_task_random_get.png matchmaker_task_random_get@3x.png 40 40
host_close_room_dialog_bg.png host_close_room_dialog_bg@2x.png 320 306
host_complete_task_icon.png host_complete_task_icon@3x.png 24 24
host_complete_task_more.png host_complete_task_more@3x.png 12 12
live_room_takefund_pop_icon.png live_room_takefund_pop_icon@3x.png 39.65 39.65
sign_in_dialog_bg_new.png sign_in_dialog_bg_new@2x.png 302 492
sign_in_dialog_single_bg_new.png sign_in_dialog_single_bg_new@2x.png 302 372
task_gift_two_bg_image.png task_gift_two_bg_image@2x.png 302 338.5
task_gift_three_bg_image.png task_gift_three_bg_image@2x.png 302 302
task_pop_btn_bg_img.png task_pop_btn_bg_img@2x.png 245 42
link_card_reward.png link_card_reward@3x.png 120 120
link_card_price.png link_card_price@3x.png 50 18
open_live_room.png open_live_room@3x.png 34 34
matchmaker_key_task_bg_header.png matchmaker_key_task_bg_header@2x.png 325 136
matchmaker_key_task_bg_body.png matchmaker_key_task_bg_body.png 325 40
matchmaker_key_task_bg_footer.png matchmaker_key_task_bg_footer@2x.png 325 104
activity_heavenly_red_packet_detail_bg.png activity_heavenly_red_packet_detail_bg@2x.png 355 110
activity_heavenly_red_packet_detail_icon.png activity_heavenly_red_packet_detail_icon@3x.png 14 25.5
activity_card_bg_uncompleted.png activity_card_bg_uncompleted@3x.png 90 90
activity_card_bg_completed.png activity_card_bg_completed@3x.png 90 90
red_packet_not_join.png red_packet_not_join@2x.png 147 70
activity_reward_open_room.png activity_reward_open_room@2x.png 140 70
live_room_activity_reward_bottom.png live_room_activity_reward_bottom@2x.png 217 70
blind_data_bg.png blind_data_bg@2x.png 351 144
blind_bottom_chat.png blind_bottom_chat@2x.png 107 107
match_online_bg.png match_online_bg.png 375 812
match_heart_start.png match_heart_start@2x.png 375 300
match_heart_big.png match_heart_big@2x.png 64 64
match.intimate.png match.intimate@2x.png 292 150
match_info_card_bg.png match_info_card_bg@2x.png 351 132
match_answer_icon.png match_answer_icon@3x.png 30 30
quelvar_hiding_status.png quelvar_hiding_status@3x.png 16 16
quelvar_placeholder_status.png quelvar_placeholder_status@2x.png 375 111.5
nearbydynamic_hot.png nearbydynamic_hot@3x.png 23 23
nearbydynamic_hot_topic_all_arrow.png nearbydynamic_hot_topic_all_arrow@3x.png 12 12
quelvar_hottopic_hot.png quelvar_hottopic_hot@3x.png 14 14
quelvar_hottopic_banner.png quelvar_hottopic_banner@2x.png 375 208
quelvar_real_head_right.png quelvar_real_head_right@3x.png 84 84
quelvar_real_head_makefriend.png quelvar_real_head_makefriend@3x.png 84 84
quelvar_real_head_first.png quelvar_real_head_first@3x.png 84 84
on_live.gif on_live.webp 70 70
quick_start.gif quick_start.webp 162 98
convert_loading.gif convert_loading.webp 162 98
`;

/**
 * Animations and sounds, one to a line and with their folder, as they come from two. A browser's
 * look-up searches for the name between two line breaks, so the text has to begin and end with
 * one: without them the first or the last name would never be found. A space at the end of a line
 * would hide its name in the same way. The order doesn't matter. "images/stand_in.svga" has to
 * stay, as assetFile() falls back on it for animations that aren't listed. A new name also needs
 * its file under "public" and its path in asset_modules.ts, or the test of the assets fails.
 */
export const files = `
images/stand_in.svga
images/loading.svga
images/star.svga
images/live_red.svga
images/live_white.svga
images/seven_live.svga
images/ktv_singing.svga
images/ktv_applause.svga
images/chat_open_room_chat.svga
images/chat_open_room_fluctuate.svga
images/company_room_voice_animation.svga
images/expression_dice.svga
images/sound_wave.svga
images/sound_wave_male.svga
images/sound_wave_female.svga
images/btn_sm.svga
images/visitor_new_secret.svga
images/give_away_female.svga
images/give_away_male.svga
images/invite_confirm.svga
images/new_index_tab_quelvar.svga
images/new_index_tab_live.svga
images/new_index_tab_reward.svga
images/new_index_tab_social.svga
images/new_index_tab_attention.svga
images/new_index_tab_mine.svga
images/face_verify_guide_animation.svga
images/wish_list_achieved.svga
images/intimacy_upgrade.svga
images/publisher_off_live_status.svga
images/auto_invite_user_background.svga
images/auto_invite_user_join_room_indicator.svga
images/auto_invite_user_join_room_indicator_quick.svga
images/live_rule_tips.svga
images/hot_pushing.svga
images/chat_music.svga
images/seven_room_talk.svga
images/company_room_convert_btn_icon.svga
images/conversation_to_private_icon.svga
images/live_request_music_will_song_icon.svga
images/live_request_music_switch_animation.svga
images/auction_hammer.svga
images/auction_join_auction.svga
images/auction_light_1.svga
images/auction_light_2.svga
images/auction_light_3.svga
images/auction_light_4.svga
images/gift_box.svga
images/gift_wrap_noble.svga
images/gift_tip_scan.svga
images/gift_tip_shine_mid.svga
images/gift_tip_shine_high.svga
images/recharge_back_diamond.svga
images/scrawl_send_hint.svga
images/female_introduce_gift.svga
images/live_room_heart_1.svga
images/live_room_heart_2.svga
images/live_room_heart_3.svga
images/live_room_heart_4.svga
images/live_room_heart_5.svga
images/live_room_heart_6.svga
images/live_room_say_love_heart_up.svga
images/live_room_say_love_two_head.svga
images/dynamic_like.svga
images/dynamic_like_white.svga
images/blind_find_male.svga
images/blind_find_female.svga
images/blind_guide.svga
images/send_red_packet_start.svga
images/send_red_packet_end.svga
images/match_succeed.svga
assets/audios/applaud.mp3
assets/audios/auction_countdown.mp3
assets/audios/auction_hammer.mp3
assets/audios/auction_light.mp3
assets/audios/live_request_music_switch_sound.mp3
assets/audios/live_request_music_wait_song_tip.mp3
assets/audios/live_room_say_love_done_voice.mp3
assets/audios/moon_room_call.mp3
assets/audios/private_reward.mp3
assets/audios/sfx_1.mp3
`;
