import { Dadavav } from '#/model/dadavav';
import type { Gender } from '#/model/gender';
import { action, byKind, click, keys, me, visit } from './event';

const SWITCH = ['room_id', 'live_id', 'owner_id', 'male_id', 'female_id', 'request_user_id'] as const;
const switching = <K extends string = never>(id: string, ...more: K[]) =>
  action(id, keys<(typeof SWITCH)[number] | K>(...SWITCH, ...more));

// Two people leave a live room for a room of their own. "Confirm": the question whether to ask for it; "wait": the popup
// that waits for the other side; "invited": the popup that the other side gets. First the guests', then the matchmaker's.
export const trackRoomUserSwitchCompanyConfirmPopup = switching('room_user_switch_company_confirm_popup');
export const trackRoomUserSwitchCompanyConfirmClick = switching('room_user_switch_company_confirm_click');
export const trackRoomUserSwitchCompanyConfirmClose = switching('room_user_switch_company_confirm_close');
export const trackRoomUserSwitchCompanyWaitPopup = switching('room_user_switch_company_wait_popup');
export const trackRoomUserSwitchCompanyWaitClose = switching('room_user_switch_company_wait_close');
export const trackRoomUserSwitchCompanyInvitedPopup = switching('room_user_switch_company_invited_popup');
export const trackRoomUserSwitchCompanyInvitedClick = switching('room_user_switch_company_invited_click');
export const trackRoomUserSwitchCompanyInvitedClose = switching('room_user_switch_company_invited_close');
export const trackRoomUserSwitchCompanyInvitedReject = switching('room_user_switch_company_invited_reject');
export const trackRoomMatchMakerSwitchCompanyConfirmPopup = switching('room_matchmaker_switch_company_confirm_popup');
export const trackRoomMatchMakerSwitchCompanyConfirmClick = switching('room_matchmaker_switch_company_confirm_click');
export const trackRoomMatchMakerSwitchCompanyConfirmClose = switching('room_matchmaker_switch_company_confirm_close');
export const trackRoomMatchMakerSwitchCompanyWaitPopup = switching('room_matchmaker_switch_company_wait_popup');
export const trackRoomMatchMakerSwitchCompanyWaitClick = switching('room_matchmaker_switch_company_wait_click');
export const trackRoomMatchMakerSwitchCompanyWaitClose = switching('room_matchmaker_switch_company_wait_close');
export const trackRoomMatchMakerSwitchCompanyWaitReject = switching('room_matchmaker_switch_company_wait_reject');
export const trackSwitchCompanyRoom = switching('switch_company_room', 'switch_start_time', 'switch_start_type');
export const trackSwitchCompanyRoomSucceed = switching('switch_company_room_succeed', 'switch_succeed_time');
export const trackSwitchCompanyRoomFailed = switching('switch_company_room_fail', 'refuse_user_id', 'reason_type');

const CALL = ['room_id', 'live_id', 'owner_id', 'company_record_id'] as const;
const ctrlMsg = keys('sender_id', 'action_type', ...CALL, 'offline');

// Video calls, as the server and the other side answer them.
export const trackRoomCompanyStartCallResp = action(
  'room_company_start_call_resp',
  keys('action_user_id', 'company_user_id', ...CALL, 'resp_code', 'source'),
);
export const trackRoomCompanyActionCallResp = action(
  'room_company_action_call_resp',
  keys('action_user_id', 'action_type', ...CALL, 'resp_code'),
);
export const trackRoomCompanyActionCtrlMsgReceived = action(
  'room_company_action_ctrl_msg_received',
  (message: Parameters<typeof ctrlMsg>[0]) => ({
    ...ctrlMsg(message),
    receiver_id: Dadavav.instance.currentLogonUser?.id,
  }),
);

/** How long a ringing call was shown, to whom (1: the caller, 2: the other) and where (1: full screen, 2: banner). */
export const trackCompanyCallWaitShowTime = action(
  'im_company_call_wait_show_time',
  keys('uid', 'show_duration', 'show_user_type', 'show_type'),
);

interface Call {
  uid: number;
  to_uid: number;
  company_record_id?: number;
}

const call = ({ uid, to_uid, company_record_id = 0 }: Call) => ({ uid, to_uid, company_record_id });
/** `type`: 0 on the whole screen, 1 in the banner. */
const incoming = ({ type, ...about }: Call & { type: 0 | 1 }) => ({ ...call(about), type });

/** A call rings. `type`: 1 while the user is in a room; `push_type`: 1 where the phone's own notice has rung already. */
export const trackCompanyCallPush = visit('im_company_call_push_click', keys('uid', 'to_uid', 'type', 'push_type'));

/** Of the caller's side; 0: it is shown. */
export const trackStartCompanyWait = byKind(
  { 0: visit('im_start_company_wait_show', call) },
  action('im_start_company_wait_close', call),
);
/** Of the other side: 0: it is shown, 1: taken, else refused. */
export const trackReceiveCompanyWait = byKind(
  { 0: visit('receive_company_call_popup', incoming), 1: action('receive_company_call_accept', incoming) },
  action('receive_company_call_refuse', incoming),
);
/** The caller was asked whether to hang up. 0: no, 1: yes. */
export const trackMalePopUpHangupEvent = byKind(
  { 0: click('im_company_callpopup_close', call) },
  click('im_company_callpopup_hangup', call),
);

const callClick = click('im_company_call_click', keys('uid', 'to_uid', 'source', 'isReceiver'));
const callBlock = visit('im_company_call_block', keys('reason', 'isReceiver'));

/** `reason`: why the user can't call. */
export const trackImClickVideo = (tap: Parameters<typeof callClick>[0] & { reason?: number }) =>
  tap.reason === undefined ? callClick(tap) : callBlock({ ...tap, reason: tap.reason });

const whose = (uid: number) => ({ uid });
export const trackCompanyCallFollowAndInvite = byKind(
  { 1: click('im_company_call_followbutton', whose), 2: click('im_company_call_followedbutton', whose) },
  click('im_company_call_followedbutton1', whose),
);
export const trackSayHiVideo = visit('sayhi-videobaoguang');

const isOn = (on: boolean) => ({ status: on ? 1 : 0 });
const pair = keys('uid', 'to_uid');

// The room for two.
export const trackRoomAudioClick = click('room_company_audio_click', isOn);
export const trackRoomVideoClick = click('room_company_video_click', isOn);
export const trackRoomToolsClick = click('room_company_tools_click');
export const trackRoomGiftListClick = click('room_company_gift_list_click');
/** 0: gifts received, 1: gifts sent. */
export const trackRoomReceiveGiftTabClick = byKind(
  { 0: click('room_company_receive_gift_tab_click') },
  click('room_company_send_gift_tab_click'),
);
export const trackRoomReceiveGiftBoardShow = byKind(
  { 0: visit('room_company_receive_gift_board_show') },
  visit('room_company_send_gift_board_show'),
);
/** 1: the button follows, else it asks to be close friends. */
export const trackRoomFollow = byKind(
  { 1: click('room_company_follow_click', pair) },
  click('room_company_close_friend_click', pair),
);
export const trackRoomSwipePage = visit('room_company_swipe_page', (page: number) => ({ status: page }));
export const trackCompanyRoomRechargeBtnTap = action(
  'company_room_recharge',
  keys('uid', 'room_id', 'live_id', 'owner_id'),
);
export const trackRoomCompanyInsufficientDiamondPopup = action('room_company_insufficient_diamond_pop_up');
export const trackRoomCompanyInsufficientDiamondChargeClick = action('room_company_insufficient_diamond_charge_click');
export const trackRoomCompanyCloseClick = action('room_company_close_click');
export const trackRoomCompanyCloseConfirmPopup = action('room_company_close_confirm_popup');
export const trackRoomCompanyCloseConfirmClick = action('room_company_close_confirm_click');
export const trackRoomCompanyCloseConfirmCancel = action('room_company_close_confirm_cancel');
export const trackCompanyClose = visit(
  'xiaowuclose',
  ({ uid = 0, gender = 0, duration = 0 }: { uid?: number; gender?: Gender; duration?: number }) => ({
    uid,
    gender,
    reason: 0,
    duration,
  }),
);

// Who may call the user.
export const trackCompanyCallPrivacySettingPageShow = visit('videocall_set_exposure', () => whose(me().id));
/** Options count from 1. */
export const trackCompanyCallPrivacySettingOption = click('videocall_set_option', (option: number) => ({
  ...whose(me().id),
  set: option,
}));
export const trackCompanyCallPrivacySettingGuideShow = action(
  'videocall_privacy_setting_guide_show',
  (showType: number) => ({ ...whose(me().id), show_type: showType }),
);

/** Whether Android lets a call float over other apps. */
export const trackAndroidFloatWindowPermissionStatus = action(
  'android_float_window_permission_status',
  (isGranted: boolean) => ({ ...whose(me().id), switch: isGranted ? 1 : 2 }),
);
