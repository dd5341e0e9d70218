import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sources } from '#/api/fetcher';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { QuelvarUtil } from '#/control/nearby_tabs';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { TrackConvertPrivate, TrackPrivateRewardMaidian } from '#/features/room/track_convert_private';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { PromptMsgJoinLive, PromptUserRelationship } from '#/model/prompt_msg';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import * as host from '#/platform/host';
import { DorvDataAnalytics } from '#/plugins/dorv_data_analytics/dorv_data_analytics';
import * as prefs from '#/utils/prefs/login';
import * as avatar from './track_avatar';
import * as company from './track_calls';
import * as dynamic from './track_dynamic';
import * as invite from './track_invite';
import { TrackChatRoom } from './track_karaoke';
import { LocalNotificationTracker } from './track_notifications';
import * as pages from './track_pages';
import * as personal from './track_personal';
import * as rooms from './track_room';
import * as social from './track_social';
import * as song from './track_song';
import * as vip from './track_vip';

type Told = [event: string, info: Record<string, string>];

let told: Told[] = [];
const ids = () => told.map(([event]) => event.split(' ')[1]);

const live = RoomInfo.fromJson({
  ...{ room_id: 'r1', live_id: 'l1', room_type: 'LIVE', owner: 0, creator: { id: 9 }, token: 't', link_money: 20 },
  link_user: { 1: { id: 31 } },
});
const chat = RoomInfo.fromJson({ room_id: 'r2', live_id: 'l2', room_type: 'ROOMCHAT', game_type: 'ktv' });
const place = { room_id: 'r1', live_id: 'l1', room_type: 'LIVE' };

/** The user is in the room. */
function enter(room: RoomInfo, role = 'audience') {
  vi.spyOn(sources, 'latestRoom').mockReturnValue(room);
  const controller = { roomInfo: room, role, actionAgent: { actionToken: 'agent token' } } as unknown as RoomController;
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(controller);
}

beforeEach(() => {
  told = [];
  vi.spyOn(host, 'hostPlatform').mockReturnValue('android');
  vi.spyOn(DorvDataAnalytics, 'track').mockImplementation(async ({ eid, etype, isRealTime, md_einfo }) => {
    const { start_time, source_info, ...info } = md_einfo as Record<string, string>;
    told.push([`${etype} ${eid}${isRealTime ? ' at once' : ''}`, info]);
  });
  vi.spyOn(sources, 'roomActionToken').mockImplementation((id) => `token of ${id}`);
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValue(1_800_000_000);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 100021, gender: Gender.male, role: 1 });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const invitation = {
  ...{ ...place, invite_type: 'room_active', owner_uid: 9, token: 't', action_token: 'a', popup_type: 'top' },
  ...{ rc_msg_id: 'm1', new_action_token: 'n' },
};
const switching = { room_id: 'r1', live_id: undefined, owner_id: 9, male_id: 1, female_id: 2, request_user_id: 1 };
const call = { uid: 1, to_uid: 2 };
const anna = new PromptMsgJoinLive({
  user: new UserBase({ uid: 7 }),
  relationship: PromptUserRelationship.couple,
});

const events: [tell: () => void, ...Told][] = [
  [
    () => rooms.trackJoinRoom(live, { errorCode: 608, errorMsg: '满了' }, 'push', 12),
    'visit video_open_room',
    {
      ...{ ...place, owner_id: '0', male_id: '', female_id: '31', way: 'push', token: 't', num: '12' },
      ...{ action_token: 'token of r1', error_code: '608', error_msg: '满了' },
    },
  ],
  [
    () => rooms.trackLeaveRoom(live, 'push', 3, 61),
    'action video_drop_room',
    {
      ...{ ...place, owner_uid: '9', duration_s: '61', token: 't', num: '3', action_token: 'token of r1', way: 'push' },
    },
  ],
  [
    () => rooms.trackRequestJoinLive(undefined, 'push', false),
    'action video_click_apply',
    { room_id: '', live_id: '', room_type: '', apply_type: 'passive', token: '', action_token: '', way: 'push' },
  ],
  [
    () => rooms.trackMuteCancel(live, 4),
    'action mute_cancel',
    { owner_uid: '9', duration: '4', room_type: 'LIVE', room_id: 'r1', live_id: 'l1' },
  ],
  [() => rooms.trackBeautyShow('/beautyRoom'), 'visit beauty_show', { enter: 'me' }],
  [() => rooms.trackBeautyShow('/elsewhere'), 'visit beauty_show', { enter: '' }],
  [() => rooms.trackBeautyClick('guest', Gender.female), 'click beauty_click', { role: 'female' }],
  [() => rooms.trackGiftSend(2), 'action gift_send', { receiver: '2' }],
  [
    () => invite.trackSocialPromptAgree(anna),
    'action reminder_receive_agree',
    { from_uid: '7', role: 'lovers', type: 'up', result: 'null', category: 'null' },
  ],
  [
    () => LocalNotificationTracker.trackBackStageReceive({ room_id: 'r1', room_type: 'LIVE' }),
    'action backstage_receive at once',
    { room_id: 'r1', room_type: 'LIVE' },
  ],
  [() => song.trackSongKaibo(), 'click song_kaibo', {}],
  [() => song.trackChooseSongClick(undefined), 'click ZuridAvuz_Ktv_chooseSong_click', { toUid: '' }],
  [() => song.trackResetClickEvent(1), 'click ZuridAvuz_Ktv_reset_click', { entrance_source: '1' }],
  [
    () =>
      TrackConvertPrivate.trackAppointmentSuccessClick({ uids: [1, 2], isOnMic: false, role: 1, actionToken: 'given' }),
    'action appointment_success',
    { uids: '[1, 2]', scene: 'offlive', role: '1', gender: 'male', action_token: 'given' },
  ],
  [() => vip.trackExclusiveHnClick('info'), 'click exclusive_hn_click', { position: 'info', to_uid: '0' }],
  [() => vip.VipPrivilegeAdjustSecondStageTrack.trackDialogClick(4), 'click discount_pop_click', {}],
  [
    () => social.trackNewsSendMessage({ type: 'voice', to_uid: 7, enter: 'match', token: 't', source: 'match' }),
    'action news_send_message at once',
    { type: 'voice', to_uid: '7', enter: 'match', token: 't', source: 'match', from_page: '', screen_type: '0' },
  ],
  [() => social.trackWechatExchangeNewsAgree(), 'click wechat_exchange_news_agree', { from_uid: '0' }],
  [() => dynamic.trackDynamicV2ZanClick(), 'click dynamicv2_zanclick', { from: '' }],
  [
    () => dynamic.trackDynamicV2Xiangqingguanzhu('attention_page'),
    'click dynamicv2_xiangqingguanzhu',
    { from: 'attention_page' },
  ],
  [
    () => dynamic.trackAttentionLiveInfoShow({ roomType: 'LIVE', newActionToken: 'n' }),
    'click followv2_fangjianbaoguang',
    { position: '0', roomType: 'LIVE', room_id: '', live_id: '', new_action_token: 'n' },
  ],
  [() => personal.trackPersonalClickSetting(), 'click personal_clcik_setting', {}],
  [
    () =>
      personal.trackPopupEvaluationSubmit({
        ...{ user_id: 1, matchmaker_id: 9, first_evaluation: 1, second_evaluation: [] },
      }),
    'click popup_evaluation_submit',
    { user_id: '1', matchmaker_id: '9', first_evaluation: '1', second_evaluation: '[]' },
  ],
  [() => avatar.TrackEventIdUploadAvatar.trackHeadPageShow(), 'visit head_page_show at once', {}],
  [() => avatar.TrackEventIdUploadAvatar.trackHeadPageWayPicture(), 'click head_page_show', { way: 'picture' }],
  [
    () => avatar.trackFillInfoLoginConditionAge(30, 25),
    'visit login_condition_age',
    { time: '1800000000', uid: '100021', age_l: '25岁', age_h: '30岁' },
  ],
  [
    () => avatar.trackFillInfoLoginLikeItis([5, undefined, 7, 8, 9]),
    'click login_like_itis',
    { uid1: '5', uid2: '0', uid3: '7', uid4: '8' },
  ],
  [
    () => company.trackSwitchCompanyRoomFailed({ ...switching, refuse_user_id: undefined, reason_type: 3 }),
    'action switch_company_room_fail',
    {
      ...{ room_id: 'r1', live_id: '', owner_id: '9', male_id: '1', female_id: '2', request_user_id: '1' },
      ...{ refuse_user_id: '', reason_type: '3' },
    },
  ],
  [
    () => company.trackReceiveCompanyWait(2, { ...call, type: 1 }),
    'action receive_company_call_refuse',
    { uid: '1', to_uid: '2', company_record_id: '0', type: '1' },
  ],
  [
    () => company.trackImClickVideo({ ...call, source: 'im', isReceiver: true, reason: 98 }),
    'visit im_company_call_block',
    { reason: '98', isReceiver: 'true' },
  ],
  [() => company.trackRoomFollow(2, call), 'click room_company_close_friend_click', { uid: '1', to_uid: '2' }],
  [() => company.trackCompanyClose({}), 'visit xiaowuclose', { uid: '0', gender: '0', reason: '0', duration: '0' }],
];

test.each(events.map(([tell, event, info]) => [event, tell, info] as const))('%s', (event, tell, info) => {
  tell();
  expect(told).toEqual([[event, info]]);
  expect(Object.keys(told[0]?.[1] ?? {})).toEqual(Object.keys(info));
});

test('events without their needed values aren’t sent', () => {
  rooms.trackOffLive(undefined, { times: 1, way: '' }, 5, true);
  rooms.trackMuteCancel(live, 0);
  dynamic.trackAttentionClickLiveRoom('');
  dynamic.trackAttentionPageDynamicMaidian(undefined);
  avatar.trackFillInfoLoginLikeItis([1, 2, 3]);
  vip.VipPrivilegeAdjustSecondStageTrack.trackVipItemClick(5);
  expect(told).toEqual([]);
});

test('an event about the user isn’t sent without a login, and its caller goes on', () => {
  Dadavav.instance.currentLogonUser = undefined;
  const info = vi.spyOn(Logger, 'info').mockReturnValue();
  TrackConvertPrivate.trackOnAppointmentClick();
  expect(told).toEqual([]);
  expect(info.mock.calls).toEqual([
    [expect.stringMatching(/^maidian upload fail with eid:on_appointment, error msg: ./)],
  ]);
});

test('mic events tell the way into the room only for the first time there, and how the mic is paid', () => {
  for (const times of [0, 1, 2]) {
    rooms.trackJoinLive(live, { times, way: 'push' }, 2, times === 2);
    rooms.trackOffLive(live, { times, way: 'push' }, 5, times === 2);
  }
  const seen = told.map(([, { way, up_type, under_way }]) => [way, up_type ?? under_way]);
  expect(seen).toEqual([
    ...[
      ['push', 'pay'],
      ['push', 'passive'],
    ],
    ...[
      ['', 'pay'],
      ['push', 'passive'],
    ],
    ...[
      ['', 'card'],
      ['', 'active'],
    ],
  ]);
});

test('events of chat rooms and private rooms tell of the room while the user is in one', () => {
  TrackChatRoom.trackChatRoomManagementMuted(true);
  TrackConvertPrivate.trackToolAppointmentClick();
  enter(chat, 'guest');
  TrackChatRoom.trackChatRoomVoiceBtnClick(true);
  TrackConvertPrivate.trackToolAppointmentClick();
  expect(told).toEqual([
    ['action chat_room_management_muted', { type: '1' }],
    ['click tool_appointment', { gender: 'male', role: '1' }],
    ['click chat_room_voice_btn_click', { muted: '1', room_id: 'r2', room_type: 'ROOMCHAT', game_type: 'ktv' }],
    ['click tool_appointment', { scene: 'onlive', action_token: 'agent token', gender: 'male', role: '1' }],
  ]);
});

test('some events are sent only when their value changes', () => {
  for (const uid of [1, 1, 2, 1]) TrackPrivateRewardMaidian.trackMakerConvertPrivatePopShow(5, uid);
  expect(told.map(([, { fromUid }]) => fromUid)).toEqual(['1', '2', '1']);
  told = [];
  const { instance } = PrivacyGlobalManager;
  for (const [page, tab] of [
    ['/im_screen', 0],
    ['/im_screen', 0],
    ['/index', 0],
    ['/index', 1],
  ] as const) {
    instance.setCurrentIndex(tab);
    pages.trackJumpPosition(page);
  }
  expect(told.map(([, { position }]) => position)).toEqual(['/im_screen', 'nearby', 'live_dating']);
});

test('the event about blind dates is sent only where they are offered', () => {
  pages.trackBlindDatesOffered();
  expect(told).toEqual([]);
  duvArurConfig.indexTopEntranceDataList = [{ title: '相亲吧' }] as typeof duvArurConfig.indexTopEntranceDataList;
  pages.trackBlindDatesOffered();
  duvArurConfig.indexTopEntranceDataList = [];
  expect(ids()).toEqual(['blindgroup_entrance_newpage_show']);
});

test('a purchase of VIP is reported once for the page that led to it, and each time for the offer', () => {
  const { VipPrivilegeAdjustFistStageTrack: bySource, VipPrivilegeAdjustSecondStageTrack: byOffer } = vip;
  bySource.fromPage = 'BLOCK_INVITATION';
  for (let i = 0; i < 2; i++) {
    bySource.trackWeChatClick(bySource.fromPage);
    bySource.trackBuySuccessful(bySource.fromPage);
    byOffer.trackBuySuccessful(7);
  }
  expect(ids()).toEqual([
    ...['block_invitation_popup_po_wechat', 'block_invitation_popup_pay', 'private_message_interception_pay'],
    'private_message_interception_pay',
  ]);
});

test.each([
  { page: '/index', tab: 0, subTab: 1, scene: 'feed' },
  { page: '/index', tab: 0, subTab: 5, scene: '' },
  { page: '/index', tab: 1, scene: 'hall' },
  { page: '/user_data_page', scene: 'homepage' },
  { page: '/wallet', scene: '/wallet' },
])(
  'an invitation on $page, tab $tab, sub-tab $subTab has the scene "$scene"',
  ({ page, tab = 0, subTab = 0, scene }) => {
    vi.spyOn(nav, 'stack', 'get').mockReturnValue([{ name: page, isPage: true }] as unknown as typeof nav.stack);
    PrivacyGlobalManager.instance.setCurrentIndex(tab);
    prefs.setQuelVarTabIndex(subTab);
    QuelvarUtil.notifyChanged();
    invite.trackInviteOpenReceive(invitation);
    expect(told).toEqual([
      ['action invite_open_receive', expect.objectContaining({ ...invitation, owner_uid: '9', scene, type: 'null' })],
    ]);
    prefs.setQuelVarTabIndex(0);
  },
);

test('the answer to an invitation reports the shield, and the mode of the user’s chat room', () => {
  prefs.setUserShieldModalDuration(30);
  prefs.setLastUserChangeShieldModalSelect(true);
  invite.trackInviteClickRefuse(invitation);
  enter(live);
  invite.trackInviteClickAgree(invitation);
  enter(chat);
  invite.trackInviteClickAgree(invitation);
  invite.trackInviteOpenReceive(invitation);
  const seen = told.map(([, { result, game_type, type }]) => [result, game_type, type]);
  expect(seen).toEqual([
    ['turn_on', undefined, undefined],
    ['turn_on', '', undefined],
    ['turn_on', 'ktv', undefined],
    [undefined, undefined, 'off'],
  ]);
  prefs.setUserShieldModalDuration(0);
});
