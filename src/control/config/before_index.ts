import { at, every, initially, int, type Json, list, onOff, raw, text } from '#/base/record';
import { settings } from '#/config/settings';
import { entry, isOn, KEPT, on, onUnlessOff, whenOn } from './setting';

const texts = every(text(''), []);

/** Loaded after the login, before the home page opens. */
export const beforeIndex = {
  index_tab_select: { isChangeTabSelect: on },
  registration_required_avatar: { isRegistrationRequiredAvatar: on },
  'show-application-switch': { isShowApplicationSwitch: on },
  show_recharge_lottery_entrance: { isShowRechargeLotteryEntrance: at('types', int(0)) },
  open_private_room_list: { isShowPrivateRoomList: onUnlessOff },
  open_mini_program_config: { openMiniProgramConfig: on },
  /** 0 is the published mini program, 1 the one under test, 2 the preview. */
  open_mini_program_type: { openMiniProgramType: at('type', int(0)) },
  show_mini_program_share: { isShowShareMiniProgram: initially(false, onUnlessOff) },
  blind_im_entry: { blindImEntry: at('type', int(0)) },
  link_card_limit: { limitDurationPop: text(''), renewCost: int(0), rewardAmount: text('2元现金奖励') },
  corner_level: { showCornerLevel: on },
  index_blind_date_ab: { indexBlindDateEnable: on },
  index_tab_recommend_v2: { isNavShowRecommendBtn: on },
  'reward_center_ enable': { isRewardCenterOn: on, rewardCenterAddress: at('url', text('')) },
  official_supervision_pic: {
    officialSupervisionPic: entry(
      ({ pic_str }) => (pic_str ? text('').read(pic_str) : KEPT),
      settings.officialSupervisionPicture,
    ),
  },
  home_page_optimize: { isHomePageOptimizeRecommend: on },
  /** Times in seconds. */
  match_ab_test: {
    showMatch: on,
    dialogOffTime: int(20),
    matchMaleErrorTime: int(180),
    matchFemaleErrorTime: int(90),
    autoJoinPoolTime: int(5),
    autoMatchTime: int(60),
    newUserAutoMatchTime: int(30),
  },
  chat_room_switch: { showChatRoomSwitch: on },
  /** Codes of cities from whose rooms no system message is shown. */
  chat_room_float: { bannedSystemMsgList: at('banned_list', texts) },
  key_auto_say_hello_text: { autoSayhelloTextList: whenOn('say_hello_text_list', texts) },
  index_widget_config: { indexWidgetList: at('list', list(raw(), [])) },
  say_hello_modal_delay: {
    /** Milliseconds, despite the name, until a new user is shown again the people greeted during the registration. */
    showSayHelloSeconds: at('delay', int(5000)),
  },
  /** Pages over which an invitation may pop up, and those that take none to the mic. */
  upload_sence: { uploadSceneWhiteList: at('white_list', texts), uploadSceneBlackList: at('black_list', texts) },
  duvarur_webview_url: {
    showDuvarurWebview: on,
    duvarurUrl: at('url', text('')),
    duvarurRoomTypes: at('roomtype', texts),
  },
  'show-support-pay': { isShowSupportPayText: on },
  'home-female-select-near': { homeFemaleSelectNearIndex: on },
  custom_swiper_item: {
    customSwiperItem: entry<Json | undefined>((told) => (isOn(told) ? told : undefined), undefined),
  },
  start_guard_service: { isStartGuardService: at('start_guard_service', onOff) },
};
