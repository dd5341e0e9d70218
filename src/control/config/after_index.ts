import {
  always,
  at,
  every,
  everyOf,
  type Field,
  field,
  flat,
  initially,
  int,
  isMap,
  type Json,
  map,
  nested,
  onOff,
  text,
} from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { MarqueeToastShowModel } from '#/model/global_float_msg';
import { ImImgMsgLimit, ImLikeMsgLimit, ImTotalMsgLimit, ImVoiceMsgLimit } from '#/model/im_limit_config';
import { InviteJoinLiveConfigModel } from '#/model/invitation';
import { IntimacyLevelModel } from '#/model/level';
import { NewUserFillInfoModel } from '#/model/new_user';
import { PrivateRoomJoinLiveConfig } from '#/model/private_room';
import { ZTConfigLiveRoomToolInfo } from '#/model/room_tools';
import { hostPlatform } from '#/platform/host';
import { beforeIndex } from './before_index';
import { entry, isOn, KEPT, on, onAtFirst, onUnlessOff, orKept, whenOn, whole } from './setting';

const texts = every(text(''), []);
const maps = every(map(), []);
const me = () => Dadavav.instance.currentLogonUser;

/** Loaded after the home page has opened. */
export const afterIndex = {
  'show-application-switch': beforeIndex['show-application-switch'],
  'reward_center_ enable': beforeIndex['reward_center_ enable'],

  // Home, people and what they are asked for.
  exclusive_banner_picture: {
    exclusiveBannerPicture: at('picture_list', texts),
    /** Each with "url", "title" and "view_mode", in the order of the pictures. */
    exclusiveBannerLink: at('link_list', maps),
  },
  private_pop_show: { isShowPrivatePop: on },
  recommend_host_show: { isShowNewRecommendHost: on },
  recent_visitor_list: { recentVisitorStrategy: at('onoff', int(1)) },
  local_notification: { showLocalNotification: onAtFirst },
  notification_tips_time_interval: { notificationTipsTimeInterval: at('time_interval', int(0)) },
  say_hi_ab: { sayHiABTest: on },
  /** In seconds. */
  sign_page_show_code: { showSeconds: at('show_second', int(0)) },
  new_user_introduce_fill_info: {
    fillInfoModel: entry(
      (told) => (me()?.gender === Gender.male ? NewUserFillInfoModel.fromJson(told) : undefined),
      undefined,
    ),
  },
  /** "expand_age_text" and "expand_area_text": shown above people who don't fit the filters for age and area. */
  main_page_recommand_expand_text_key: { mainPageExpandTextMap: at('live_room_tip', map()) },
  room_list_auto_refresh: { autoRefreshTime: at('time', int(600)) },
  blind_date_tips_count: { blindDateTipsCount: at('tips_count', int(0)) },
  blind_config: {
    blindFemaleRealNameCount: at('female_count', initially(30, int(0))),
    blindRecommendCount: at('recommend_count', initially(12, int(0))),
  },
  show_float_window_permission_banner: {
    isShowFloatWindowPermissionBanner: at('show_float_window_permission_banner', onOff),
  },
  report_reason: { reportReasonItems: orKept(at('data', texts)) },
  /** Lists of texts, by the place where a user is reported. */
  scenes_report_reason: { scenesReportReasonMap: at('data', map<Record<string, string[]>>({})) },
  marquee_tost_code: { marqueeToastModel: entry(MarqueeToastShowModel.fromMap, undefined) },

  // Messages.
  new_im_limit: {
    femaleLikeMsgLimit: limit('female_like_msg_limit', ImLikeMsgLimit),
    maleLikeMsgLimit: limit('male_like_msg_limit', ImLikeMsgLimit, { likeLimitVip: 20 }),
    femaleTotalMsgLimit: limit('female_total_msg_limit', ImTotalMsgLimit),
    maleTotalMsgLimit: limit('male_total_msg_limit', ImTotalMsgLimit, { conSecondaryLimit: -1, itemPerConLimit: 20 }),
    femaleImgMsgLimit: limit('female_img_msg_limit', ImImgMsgLimit, {}, { unlockWay: 4 }),
    maleImgMsgLimit: limit('male_img_msg_limit', ImImgMsgLimit, {}, { unlockWay: 4 }),
    femaleVoiceMsgLimit: limit('female_voice_msg_limit', ImVoiceMsgLimit, {}, { userLevelLimit: 5 }),
    maleVoiceMsgLimit: limit('male_voice_msg_limit', ImVoiceMsgLimit, {}, { userLevelLimit: 5 }),
  },
  im_push_turn_off_dynamic: { imPushTurnOff: on },
  im_open_vip_enable: { imHintOpenVip: onAtFirst },
  enable_unlock_im_send_msg: { enableUnlockImSendMsg: on },
  im_show_video_icon: { imIsShowVideo: at('isShowVideoIcon', int(0)) },
  im_video_invite_times: { imInviteTimes: at('times', int(3)) },
  say_hi_show_video: { sayHiShowVideoIcon: at('sayHiShowVideo', int(0)) },
  social_recommend_config: {
    socialRecommendConfig: entry<Json | undefined>((told) => (isOn(told) ? told : KEPT), undefined),
  },
  match_sayhi_ab: { matchSayHiABTest: on },
  /** Openers on the card of a match, each with the ids of the matches to whom it was shown. */
  match_info_card_text: { matchContent: at('text', openers()) },
  intimacy_level: { intimacyLevelList: whenOn('data', orKept(field(ownIntimacyLevels, []))) },
  intimacy_rule: { intimacyRuleList: at('data', maps) },
  intimacy_regexp_flag: { intimacyWechatRegExpFlag: onAtFirst },
  rc_error_upload_code: { isUploadRcError: on },

  // Money and gifts.
  withdraw_enable: { withdrawEnable: onAtFirst },
  pay_host: { payHost: at('host', text('')) },
  lucky_bag_ab_test: { isInLuckyBagTestGroup: on },
  first_charge_key: { canBuyLiveCard: onAtFirst },
  first_male_first_charge_key: {
    maleFirstChargeTest: entry(
      (told) => isOn(told) && hostPlatform() === 'android' && me()?.gender !== Gender.female && me()?.role !== 1,
      false,
    ),
  },
  live_room_rechrge_button: { isRechargeBackDiamond: on },
  corner_free_gift: { cornerFreeGiftId: at('gift_id', int(0)), cornerFreeGiftIcon: at('icon', text('')) },
  corner_free_gift_off: { cornerFreeGiftOff: onAtFirst },
  video_gift_play_enable: { videoGiftPlayEnable: on },
  /** How many points a drawing of gifts has. */
  scrawl_gift_onoff: {
    scrawlGiftMaxCount: at('max_count', int(150)),
    scrawlGiftMinCount: at('min_count', int(10)),
    scrawlGiftPlayOnOff: at('play_onoff', onOff),
    scrawlGiftSendOnOff: at('send_onoff', onOff),
  },
  /** Styles by the `trayType` of gifts. */
  gift_tray_style: { giftSendTrayStyle: whenOn('data', orKept(map<Record<string, Json>>({}))) },
  level_progress_in_gift_wall: { giftWallLevelProgress: on },

  // Rooms. Times are in seconds.
  live_room_scroll_turn: { liveRoomScrollTurn: onAtFirst },
  liveroom_webview: { liveroomWebviewEnable: on, liveroomWebviewUrl: at('url', text('')) },
  liveroom_card_webview: {
    liveroomCardH5Enable: on,
    isShieldMatchmaker: at('shieldMatchmaker', onOff),
    isShieldSameGender: at('shieldSameGender', onOff),
    isShieldSelf: at('shieldSelf', onOff),
    liveroomCardInInfoCard: at('showInInfoCard', onOff),
    liveroomCardInGiftWall: at('showInGiftWall', onOff),
    liveroomCardWidth: at('width', int(375)),
    liveroomCardHeight: at('height', int(83)),
    liveroomCardH5Url: at('url', text('')),
    /** Only where the gift panel was opened in this way; -1 for any. */
    liveroomCardSendGiftType: at('sendGiftType', int(-1)),
    liveroomCardH5RoomType: at('room_type', texts),
  },
  live_room_tools_key: { liveRoomZtConfigToolsInfo: flat(nested(() => ZTConfigLiveRoomToolInfo)) },
  /** What is said of pendants, by their titles. */
  room_show_tip: { roomDuvarurShowTip: whenOn('live_room_tip', map<Record<string, string>>({})) },
  live_room_say_love_key: { liveRoomSayLoveDetail: whole },
  live_room_mute_hint: {
    muteHintOnOff: on,
    muteHintTime: at('time', initially(0, int(240))),
    hostText: text(''),
    guestText: text(''),
  },
  play_room_explain: { explainUrl: text(''), auctionRankUrl: at('rank_url', text('')) },
  play_room_enter: { playRoomOnOff: onAtFirst },
  host_prohibit: { isHostProhibit: on },
  zego_error_upload_code: { isUploadZegoError: on },
  room_invitation_dialog: { inviteJoinLiveConfig: whenOn('data', orKept(always(() => InviteJoinLiveConfigModel))) },
  auto_invite: { isOpenAutoInvite: onUnlessOff, autoInviteTime: at('invite_time', int(0)) },
  auto_invite_type: { isAutoInviteTestGroup: on, closeInviteDialogTime: int(30) },
  new_turn_private: { isUseNewTurnPrivate: on },
  private_room_join_live_config: {
    privateRoomJoinLiveConfig: at(
      'data',
      always(() => PrivateRoomJoinLiveConfig),
    ),
    /** When it was told last, in milliseconds. */
    lastQueryPrivateRoomJoinLiveConfigTimestamp: entry(({ data }) => (data ? Date.now() : KEPT), 0),
  },
  company_room_cost_per_minute: {
    companyRoomCostPerMinute: int(50),
    companyRoomRechargeTipsShowDuration: int(1),
    companyRoomCheckPeerUserJonLiveDuration: at('company_room_check_peer_user_join_live_duration', int(30)),
    convertRequestShowInterval: int(60),
    carryToCompanyRoomRequestShowInterval: int(60),
    carryToCompanyRoomRequestVisibleToAll: int(0),
  },
  live_room_convert_company_entry: {
    convertCompanyEntryEnabled: at('convert_company_entry_on', initially(true, onOff)),
  },

  // Beauty settings and pictures.
  face_reshape: { isFaceReshaped: onAtFirst },
  enable_beauty_for_all_users: { enableBeautyToAllUsers: on },
  beauty_dynamic_level: { dynamicBeautyLevel: at('beauty_level', int(0)) },
  /** Parameters that stand in for the app's own. */
  default_params: { defaultBeautyParams: whenOn('data', orKept(maps)) },
  image_scale: { scaleImageEnabled: on },

  /** Whether an iPhone logs what it sends. */
  ios_net_work_log_onoff_key: { isNetworkLogged: on },
};

interface LimitType<T> {
  new (): T;
  fromJson(json: unknown, known: object): unknown;
}

/**
 * The limit under `key` of an entry. Fields that it leaves out have the values in `own`, or else the record's defaults.
 * While the entry is off, all fields have these, except for those in `off`.
 */
function limit<T extends object>(key: string, Limit: LimitType<T>, own: Partial<T> = {}, off: Partial<T> = {}) {
  return entry<T | undefined>((told) => {
    if (!isOn(told)) return Object.assign(new Limit(), own, off);
    return isMap(told.data) ? (Limit.fromJson(told.data[key] ?? {}, own) as T) : KEPT;
  }, undefined);
}

function openers(): Field<Map<string, number[]>> {
  const read = (told: unknown) => new Map(texts.read(told).map((opener) => [opener, []]));
  return orKept({ ...field(read, KEPT), made: () => new Map() });
}

function ownIntimacyLevels(data: unknown): IntimacyLevelModel[] {
  const { female_intimacy_level: ofWomen, male_intimacy_level: ofMen } = map({}).read(data) as Json;
  return everyOf(() => IntimacyLevelModel).read((me()?.gender === Gender.female ? ofWomen : ofMen) ?? []);
}
