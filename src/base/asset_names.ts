// Written by "npm run art".
/** Name, width, height and dots per unit. */
export const pictures = `
stand_in 4 4 1
leading_back 30 30 3
leading_back_white 30 30 3
consumption_back 24 24 3
login_back 30 30 3
login_back_black 30 30 3
friendPage_back 30 30 3
corner_back_icon 30 30 3
choose_song_back 24 24 3
setup_forward 16 16 3
authentication_right_arrow 16 16 3
mine_right_arrow 16 16 3
list_item_right 24 24 3
task_close 30 30 3
first_charge_close 40 40 3
cash_draw_close 30 30 3
female_reward_close 30 30 3
private_toast_close 24 24 3
room_ic_notice_close 28 28 3
area_select_close 30 30 3
scrawl_close 25 25 3
live_room_apply_close 24 24 3
webview_close 34 34 3
setoff_icon 30 30 3
close_room 37 37 3
popClose 32 32 3
search_icon 20 20 3
live_dating_search 24 24 3
room_song_question 17 17 3
live_room_request_music_tips_icon 20 20 3
personal_money_question 16 16 3
im_new_emoji 30 30 3
im_keyboard 30 30 3
chat_emoji_icon 30 30 3
corner_more_icon 24 24 3
base_assest_head_new 22 22 3
live_dating_animation_tips 9 5 3
up_indicator 12 6 3
down_indicator 12 6 3
female 24 24 3
male 24 24 3
user_message_high_tips 62 16 3
user_message_base_tips 62 16 3
corner_owner_icon 31 14 3
corner_admin_icon 41 14 3
live_official_tag 42 16 3
live_admin_tag 42 16 3
vip_tag 34 15 3
mine_normal_femal 64 16 3
mine_high_femal 64 16 3
mine_top_femal 64 16 3
mine_normal_male 64 16 3
mine_high_male 64 16 3
mine_top_male 64 16 3
evaluation_good_on 28 28 3
evaluation_good_off 28 28 3
evaluation_bad_on 28 28 3
evaluation_bad_off 28 28 3
diamond_new 24 24 3
diamond 22 22 3
match_icon 24 20 3
contact_new_add_person 16 16 3
marquee_send_gift 44 44 3
marquee_become_host 44 44 3
weChat_new 24 24 3
social_system 48 48 3
uid_divider_point 3 3 3
guard_first 24 24 3
guard_second 24 24 3
guard_third 24 24 3
live_room_muted 28 28 3
live_room_mute 28 28 3
icon_muted 20 20 3
chat_room_muted_icon 37.5 37.5 3
chat_room_muted_stop_icon 37.5 37.5 3
auction_muted 18 18 3
auction_not_muted 18 18 3
seven_room_emoji 37.5 37.5 3
lianmai 26 26 3
voice_room_application 37.5 37.5 3
room_ic_beauty 36 36 3
room_ic_invite 36 36 3
room_ic_notice 16 16 3
wish_list 36 36 3
basic_room_share 36 36 3
basic_room_close 36 36 3
basic_room_switch 36 36 3
chat_room_invite 36 36 3
live_rank_crown 20 20 3
weekly_gift_crown 20 20 3
weekly_gift_rank_icon 20 20 3
private_room_tag_gray_icon 14 14 3
private_voice_room_tag_gray_icon 14 14 3
blind_card_dislike 107 107 2
blind_bottom_like 107 107 2
chart_list_blank 141 141 2
im_no_group 171 141 2
noFriendsPlace 171 141 2
live_rank_empty 237 178 2
auction_request_place_hold 120 120 2
no_application 100 100 2
record_place_hold 141 141 2
background 375 667 1
birthday_bg 375 667 1
bg_webview 375 500 1
live_room_request_music_pop_bg 375 546 1
sayhi_new_reward_bg 321 537 1
banner_default 343 88 2
avatar_default 120 120 2
invite_shadow 375 160 1
new_index_tab_live 28 28 3
new_index_tab_select_live 28 28 3
new_index_tab_reward 28 28 3
new_index_tab_select_reward 28 28 3
new_index_tab_social 28 28 3
new_index_tab_select_social 28 28 3
new_index_tab_attention 28 28 3
new_index_tab_select_attention 28 28 3
new_index_tab_quelvar 28 28 3
new_index_tab_select_quelvar 28 28 3
login_logo 375 110 3
login_new_logo 375 100 3
login_new_bg_img 375 812 2
login_cover 375 667 1
loading_splash_focus 375 130 3
wechat_login 48 48 3
apple_login_icon 48 48 3
phone_login 20 20 3
phone_login_arrow 24 24 3
phone_login_arrow_new 24 24 3
login_phone_clean 20 20 3
login_phone_clean_new 20 20 3
login_index_protocol_select 16 16 3
login_index_protocol_un_select 16 16 3
login_index_protocol_select_new 16 16 3
login_index_protocol_un_select_new 16 16 3
login_index_protocol_tips 175 40 3
login_loading 33 33 3
login_complete 96 96 3
login_introduce_all_follow 30 30 3
login_introduce_cancle_follow 30 30 3
`;

export const files = `
images/stand_in.svga
images/loading.svga
images/star.svga
images/live_red.svga
images/live_white.svga
images/seven_live.svga
images/ktv_singing.svga
images/chat_open_room_chat.svga
images/chat_open_room_fluctuate.svga
images/company_room_voice_animation.svga
images/seven_room_talk.svga
images/sound_wave.svga
images/sound_wave_male.svga
images/sound_wave_female.svga
images/sound_wave_male_new.svga
images/btn_sm.svga
images/new_index_tab_quelvar.svga
images/new_index_tab_live.svga
images/new_index_tab_reward.svga
images/new_index_tab_social.svga
images/new_index_tab_attention.svga
images/new_index_tab_mine.svga
images/face_verify_guide_animation.svga
images/live_room_heart_1.svga
images/live_room_heart_2.svga
images/live_room_heart_3.svga
images/live_room_heart_4.svga
images/live_room_heart_5.svga
images/live_room_heart_6.svga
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
