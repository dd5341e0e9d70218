import { createElement } from 'react';
import { arg, dusk, page } from '#/base/navigator/lazy_page';
import { settings } from '#/config/settings';
import { Gender } from '#/model/gender';
import { LoadingPage } from '#/page/login/loading_page';
import { webRoutes } from '#/page/web/web_routes';

declare module '#/base/navigation' {
  interface Pages extends Routes {}
}
type Routes = Required<typeof routes>;

/** What the page of any room is told. */
const intoRoom = {
  roomInfo: arg('room_info'),
  roomUser: arg('room_user'),
  jumpSource: arg('jump_source', ''),
  sourceParam: arg('source_param', ''),
  actionToken: arg('action_token', ''),
  acceptInvite: arg('accept_invite', false),
  skipJoinMorvaRoom: arg('skip_join_morva_room', false),
};

/** What the pages after a room tell of its end. */
const outOfRoom = {
  roomInfo: arg('room_info'),
  kickOffBySysCtrl: arg('kick_off_by_sys_ctrl', false),
  kickOffTitle: arg('kick_off_title'),
  kickOffMsg: arg('kick_off_msg'),
  kickOffJumpUri: arg('kick_off_jump_uri'),
  kickOffAlertStyle: arg('kick_off_alert_style', 0),
};
const offPrivateMic = {
  ...outOfRoom,
  liveRoomUser: arg('live_room_user'),
  showHostEvaluation: arg('show_host_evaluation', false),
  onliveTimeInSeconds: arg('onlive_time_in_seconds', 0),
};

const clubInfo = page(() => import('#/page/clubs/info/club_info_page'), {
  club: arg('target_group'),
  fromPage: arg('from_page', ''),
  isInvited: arg('host_invited', false),
  inviter: arg('invited_id', 0),
});

/**
 * The app's pages by route name, a line each. A page's code is loaded when it is first opened. Its props are written here
 * as they are, or come from the arguments of the route: `arg` names one, and the value for when it is missing. The types of
 * the props are checked where the page is opened. `unnamed` hides name and arguments from the observers, `secret` the
 * arguments. `dusk` is shown before a dark page while its code loads:
 *
 *   '/personal/diamond': page(() => import('#/page/wallet/diamond_page'), { isProhibit: arg('isProhibit', false) }),
 *   cancellation_reasons: { ...page(() => import('#/page/login/closing/reasons_page')), unnamed: true },
 */
export const routes = {
  '/': page(
    () => import('#/page/login/login_index_page'),
    { navManual: arg('nav_manual', false), source: arg('source', 'first') },
    createElement(LoadingPage),
  ),
  '/recoveraccount': page(() => import('#/page/login/recover_account_page'), {
    data: arg('data'),
    accountStatus: arg('account_status', 0),
    uid: arg('uid', 0),
    sid: arg('sid', ''),
    nick: arg('nick', ''),
    loginFrom: arg('login_from', 'Phone'),
  }),
  '/not_bindding_wechat_login': page(() => import('#/page/login/phone_binding_page'), { source: arg('source', '') }),
  login_face_verify: page(() => import('#/page/login/login_face_verify_page')),
  login_face_verify_result: page(() => import('#/page/login/login_face_verify_result_page'), {
    isVerified: arg('verify_status', false),
  }),
  '/attest/idcard': {
    ...page(() => import('#/page/certification/id_card_page'), {
      name: arg('name', ''),
      idNo: arg('idNo', ''),
      authType: arg('authType', 'REAL_NAME_AUTH'),
    }),
    secret: true, // whose card it is
  },
  '/attest': page(() => import('#/page/certification/attest_page'), {
    defaultPage: arg('defalut_page', 0),
  }),
  '/personal/authentication': page(() => import('#/page/certification/authentication_page')),
  'personal/face_verify': { ...page(() => import('#/page/certification/face_verify_page')), unnamed: true },
  cancellation_account_info: { ...page(() => import('#/page/login/closing/account_info_page')), unnamed: true },
  cancellation_reasons: { ...page(() => import('#/page/login/closing/reasons_page')), unnamed: true },
  cancellation_code: {
    ...page(() => import('#/page/login/closing/code_page'), {
      reasonId: arg('reasonId', ''),
      reasonDesc: arg('reasonDesc', ''),
    }),
    unnamed: true,
  },
  '/register_sex_select': page(() => import('#/page/register/fill_info_page'), {
    nick: arg('nick', ''),
    birth: arg('birth', ''),
    gender: arg('gender', Gender.unknown),
    avatar: arg('avatar', ''),
    source: arg('source', 'phone'),
    fillStep: arg('fill_step', 1),
  }),
  '/select_friend_info': page(() => import('#/page/register/select_friend_info_page')),
  '/login/upload_avatar': page(() => import('#/page/register/upload_avatar_page')),
  '/introduce_page': page(() => import('#/page/register/host_female_recommend_page'), {
    mode: arg('mode', 'femaleGuest'),
    dataList: arg('data_list', []),
  }),
  '/index': page(() => import('#/page/home/index_page'), {
    isNewUser: arg('is_new_user', false),
    showNewUserUploadTip: arg('show_new_user_upload_tip', false),
    recommendUserList: arg('recommend_user_list', []),
  }),
  '/live_dating': page(() => import('#/page/hall/hall')),
  '/new_chat_room_list': page(() => import('#/page/hall/new_karaoke_list'), {
    exisChatRoom: arg('exisChatRoom', false),
    roominfo: arg('roominfo'),
  }),
  '/attention_user_room_list': page(() => import('#/page/hall/attention_user_room_list')),
  '/search_page': page(() => import('#/page/user_search/search_page')),
  '/debug_tools': { ...page(() => import('#/page/debug/debug_tools_page')), unnamed: true },
  '/code_scanner': page(() => import('#/page/debug/code_scanner_page'), { liveId: arg('live_id') }, dusk),
  '/party_room_list': page(() => import('#/page/party_rooms/party_room_list')),
  '/open_chat_room': page(() => import('#/page/karaoke/opening/open_karaoke_page'), { args: arg('fromBtn') }, dusk),
  '/live_room': page(
    () => import('#/page/live_room/live_room'),
    {
      ...intoRoom,
      beInvitedByHost: arg('be_invited_by_host', false),
      showGiftWrap: arg('show_gift_wrap', false),
      giftWrapType: arg('gift_wrap_type', 0),
      openGiftWrapDelayed: arg('open_gift_wrap_delayed', 5000),
      selectedGiftId: arg('selected_gift_id', 0),
    },
    dusk,
  ),
  '/private_room': page(
    () => import('#/page/private_room/private_room'),
    {
      roomInfo: arg('room_info'),
      roomUser: arg('room_user'),
      beInvitedByHost: arg('be_invited_by_host', false),
      jumpSource: arg('jump_source', ''),
      requestTime: arg('request_time', -1),
      sourceParam: arg('source_param', ''),
      actionToken: arg('action_token', ''),
      convertPrivate: arg('convert_private', false),
      convertPrivateMaleGuest: arg('convert_private_male_guest'),
      convertPrivateFemaleGuest: arg('convert_private_female_guest'),
      hostLiveSummary: arg('host_live_summary_model'),
      skipJoinMorvaRoom: true,
    },
    dusk,
  ),
  '/seven_kingdom_room': page(() => import('#/page/seven_seats/seven_kingdom_room'), intoRoom, dusk),
  '/angel_room': page(() => import('#/page/angels/angel_room'), intoRoom, dusk),
  '/voice_room': page(() => import('#/page/voice_room/voice_room'), intoRoom, dusk),
  '/chat_room': page(
    () => import('#/page/karaoke/karaoke_room'),
    {
      ...intoRoom,
      pushTimes: arg('push_times', 0),
    },
    dusk,
  ),
  '/play_room': page(() => import('#/page/auction/auction_room'), intoRoom, dusk),
  '/company_room': page(
    () => import('#/page/calls/call_room'),
    {
      roomInfo: arg('room_info'),
      roomUser: arg('room_user'),
      companyUser: arg('company_user'),
      publishStreamId: arg('publish_stream_id', ''),
      actionToken: arg('action_token', ''),
      skipJoinMorvaRoom: true,
    },
    dusk,
  ),
  '/personal/diamond': page(() => import('#/page/wallet/diamond_page'), { isProhibit: arg('isProhibit', false) }),
  '/personal/wallet': page(() => import('#/page/wallet/wallet_page'), { isPromoteUser: arg('is_promote_user', false) }),
  '/personal/profit': page(() => import('#/page/wallet/red_bags/profit_wallet')),
  '/personal/activity/package': page(() => import('#/page/wallet/red_bags/activity_package')),
  '/money_record': page(() => import('#/page/wallet/records/record_page'), {
    showType: arg('showType', 'cashWithdrawalActivity'),
  }),
  '/cashdraw/history': page(() => import('#/page/wallet/records/draw_history_page'), {
    showType: arg('showType', 'activity'),
  }),
  '/im_screen': page(() => import('#/features/chat/im_screen'), {
    user: arg('target_userinfo'),
    fromPage: arg('from_page', ''),
    token: arg('token', ''),
  }),
  '/match_im_screen': page(() => import('#/features/match/match_im_screen'), {
    user: arg('target_userinfo'),
    fromPage: arg('from_page', ''),
    token: arg('token', ''),
    questionId: arg('question_id', 0),
  }),
  '/match_page': page(() => import('#/page/match/match_page')),
  '/live_one_call_page': page(() => import('#/features/calls/live_one_call_page'), { call: arg('call') }, dusk),
  '/corner_screen': page(() => import('#/page/clubs/club_chat_page'), {
    group: arg('target_group'),
    fromPage: arg('from_page', ''),
  }),
  '/corner/index': clubInfo,
  '/group_detail_page': clubInfo, // as older links and banners call it
  '/corner/user_list': page(() => import('#/page/clubs/members/member_list_page'), {
    group: arg('target_group'),
    fromPage: arg('from_page', ''),
  }),
  '/blind_date_bar/member_manager': page(() => import('#/page/clubs/members/applications_page'), {
    group: arg('group'),
    fromPage: arg('from_page', ''),
  }),
  '/blind_date_bar/create': page(() => import('#/page/clubs/editor/club_editor_page'), {
    mode: arg('source_page', ''),
    club: arg('corner_info'),
    gid: arg('group_id', 0),
    fromPage: arg('from_page', ''),
  }),
  '/mine_all_blind_bar_page': page(() => import('#/page/clubs/lists/joined_clubs_page'), {
    title: arg('titleStr', ''),
    uid: arg('userId', -1),
  }),
  '/guild_page': page(() => import('#/page/clubs/lists/guild_page')),
  '/auction/relation': page(() => import('#/page/auction/relation/auction_relation_page'), {
    targetId: arg('target_id', 0),
  }),
  '/group_gift_user_select': page(() => import('#/page/clubs/gift/group_gift_user_select_page'), {
    group: arg('target_group'),
  }),
  '/social_recommend_user': page(() => import('#/page/social/recommended_people_page'), {
    users: arg('recommend_user', []),
  }),
  '/social_like_me': page(() => import('#/page/social/interested_page'), {
    kind: 'likedMe',
    fromPage: arg('from_page', ''),
  }),
  '/social_follow_me': page(() => import('#/page/social/interested_page'), {
    kind: 'follow',
    fromPage: arg('from_page', ''),
  }),
  '/blind_like_me': page(() => import('#/page/social/card_admirers_page')),
  '/blind_date_index_b': page(() => import('#/page/marriage_cards/card_page')),
  '/blind_date_publish_message_edit': page(() => import('#/page/marriage_cards/editor/editor_page'), {
    openedFromMyCard: arg('is_from_blind_date_my_card', false),
    updateSlideCount: arg('update_slide_num', false),
  }),
  '/blind_scoll_choose': page(() => import('#/page/marriage_cards/filters_page')),
  '/blind_date_my_card_b': page(() => import('#/page/marriage_cards/my_card_page'), { user: arg('user') }),
  '/social_visitor': page(() => import('#/page/social/older_visitors/recent_visitors_page')),
  '/social_new_visitor': page(() => import('#/page/social/visitors/visitor_page'), { fromPage: arg('from_page', '') }),
  '/friends_page': page(() => import('#/page/friends/my_friends_page'), { fromPage: arg('from_page', '') }),
  '/chat_make_friends': page(() => import('#/page/social/make_friends_page'), { sourcePage: arg('source_page', '') }),
  '/set_friend_gift': page(() => import('#/page/friends/set_friend_gift_page'), { fromPage: arg('from_page', '') }),
  '/contact_search_page': page(() => import('#/page/friends/friend_search_page')),
  '/guard_list': page(() => import('#/page/guard_list/guard_list_page'), { userInfo: arg('user_info') }),
  '/user_exclusive_matchmaker': page(() => import('#/page/private_vip/user_exclusive_matchmaker')),
  '/matchmaker_exclusive_vip': page(() => import('#/page/private_vip/matchmaker_exclusive_vip')),
  '/personal/index': page(() => import('#/page/personal/mine/personal_page')),
  '/personal/setup': page(() => import('#/page/personal/setup/setup_page')),
  '/accountBindpage': page(() => import('#/page/personal/setup/account_bind_page')),
  '/pullBlackPage': page(() => import('#/page/personal/setup/black_list_page')),
  '/privacySetupPage': page(() => import('#/page/personal/setup/privacy_setup_page')),
  '/privacy_call_video_setup_page': {
    ...page(() => import('#/page/personal/setup/privacy_call_video_setup_page')),
    unnamed: true,
  },
  '/beautyRoom': page(() => import('#/page/personal/setup/beauty_room_page'), undefined, dusk),
  '/about': page(() => import('#/page/personal/setup/about_page')),
  '/safeAreaPage': page(() => import('#/page/personal/setup/safe_area_page')),
  '/safeAreaDetailPage': page(() => import('#/page/personal/setup/safe_area_detail_page')),
  '/evaluation_recording': page(() => import('#/page/personal/evaluation/evaluation_recording')),
  '/evaluation_all': page(() => import('#/page/personal/evaluation/all_evaluation'), {
    goodList: arg('good_list', []),
    badList: arg('bad_list', []),
  }),
  '/personal/matchmaker/evaluation': page(() => import('#/page/personal/evaluation/evaluation_detail_page'), {
    hostId: arg('host_id'),
    fromPage: arg('from_page', ''),
  }),
  '/personal/call_history': page(() => import('#/page/personal/setup/call_history_page')),
  '/official_supervision': page(() => import('#/page/personal/setup/official_supervision_page')),
  '/personal/edit': page(() => import('#/page/personal/edit/edit_page'), {
    showType: arg('showType', 0),
    source: arg('source'),
  }),
  edit_nick: page(() => import('#/page/personal/edit/edit_nick_page')),
  '/myFriendsConditions': page(() => import('#/page/personal/conditions/my_friends_conditions_page')),
  '/personal/edit_record_voice': page(() => import('#/page/personal/edit_record_voice_page')),
  '/user_data_page': page(() => import('#/page/profile/user_data_page'), {
    userInfo: arg('target_userinfo'),
    newer: arg('newer_userinfo'),
    fromPage: arg('from_page', ''),
    token: arg('token', ''),
    enter: arg('enter', ''),
    needBack: arg('need_back', false),
  }),
  '/user_dynamics_page': page(() => import('#/page/profile/user_dynamics_page'), {
    userInfo: arg('target_userinfo'),
    fromPage: arg('from_page', ''),
  }),
  '/open_room': page(() => import('#/page/open_room/open_room_page'), undefined, dusk),
  '/live_stop': page(
    () => import('#/page/live_stop/live_stop_page'),
    {
      roomInfo: arg('room_info'),
      showHostEvaluation: arg('show_host_evaluation', false),
      onliveTimeInSeconds: arg('onlive_time_in_seconds', 0),
    },
    dusk,
  ),
  '/host_live_stop': page(() => import('#/page/live_stop/host_live_stop_page'), outOfRoom, dusk),
  '/company_room_stop': page(() => import('#/page/live_stop/call_stop_page'), outOfRoom, dusk),
  '/private_audience_stop': page(
    () => import('#/page/live_stop/private_guest_stop_page'),
    { title: '直播结束', ...offPrivateMic },
    dusk,
  ),
  '/private_audience_quit': page(
    () => import('#/page/live_stop/private_guest_stop_page'),
    { title: '已退出专属相亲', ...offPrivateMic },
    dusk,
  ),
  '/private_host_stop': page(
    () => import('#/page/live_stop/private_host_stop_page'),
    {
      roomInfo: arg('room_info'),
      kickOffBySysCtrl: arg('kick_off_by_sys_ctrl', false),
      kickOffTitle: arg('kick_off_title'),
      kickOffMsg: arg('kick_off_msg'),
    },
    dusk,
  ),
  '/private_join_live_timeup': page(
    () => import('#/page/live_stop/private_join_live_timeup_page'),
    { roomInfo: arg('room_info') },
    dusk,
  ),
  '/personal/match_maker_reward': page(() => import('#/features/host_tasks/host_task_center')),
  '/new_dynamics/detail': page(() => import('#/page/moments/moment_page'), {
    moment: arg('dynamic_info'),
    fromPage: arg('from_page', ''),
  }),
  '/dynamics/mine': page(() => import('#/page/moments/my_moments_page'), { userId: arg('user_id', 0) }),
  '/dynamics/detail': page(() => import('#/page/moments/older/detail_page'), {
    moment: arg('dynamic_info'),
    fromPage: arg('from_page', ''),
  }),
  '/dynamics/topic_detail': page(() => import('#/page/moments/older/topic_page'), { topicInfo: arg('topic_info') }),
  '/dynamics/topic_select': page(() => import('#/page/moments/older/topic_picker')),
  '/dynamics/notice': page(() => import('#/page/moments/notice_page')),
  '/dynamics/edit': page(() => import('#/page/moments/publish_page'), {
    topicInfo: arg('topic_info'),
    opener: arg('fromPageRouter', ''),
    topicName: arg('topicName', ''),
    topicCode: arg('topicCode', ''),
  }),
  '/add_topic_page': page(() => import('#/page/moments/add_topic_page'), { chosen: arg('selectedTopicList', []) }),
  '/recommend_host': page(() => import('#/page/recommend_host/recommend_host_page'), {
    currentIndex: arg('current_index', 0),
    initIndex: arg('init_index', 0),
  }),
  '/hot_topic_pages': page(() => import('#/page/nearby/hot_topics_page'), { topics: arg('topics', []) }),
  '/near_action_page': page(() => import('#/page/moments/topic_page'), {
    type: arg('type', -1),
    topicName: arg('topicName', ''),
    topicCode: arg('topicCode', ''),
    locationName: arg('locationName', ''),
  }),
  ...webRoutes,
  '/report/chat_setting': page(() => import('#/page/chat_settings/chat_setting_page'), { userInfo: arg('user_info') }),
  '/report/report_center': page(() => import('#/features/report/report_center'), {
    scenes: arg('scenes', ''),
    userInfo: arg('user_info'),
    reportModel: arg('report_model'),
  }),
  '/report/detail': page(() => import('#/features/report/report_detail_page'), {
    scenes: arg('scenes', ''),
    userInfo: arg('user_info'),
    reportModel: arg('report_model'),
    showAmountInput: arg('show_amount_input', false),
    isFullPage: true,
  }),
  '/report/explanation': page(() => import('#/features/report/explanation_page')),
  network_diagnose: page(() => import('#/page/network_diagnose/network_diagnose_page')),
  ...(settings.labPages && {
    '/lab': page(() => import('#/page/lab/lab_page'), { name: arg('name', '') }),
  }),
};
