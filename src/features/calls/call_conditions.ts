import { friendAction } from '#/api/friend_action';
import { imAction } from '#/api/im_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { here } from '#/base/navigation';
import { int, isMap } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { jumpUtil } from '#/components/open_person';
import { permissionUtil } from '#/components/permission_util';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackCompanyCallFollowAndInvite, trackImClickVideo } from '#/control/track/track_calls';
import { sendInviteGuide } from '#/features/chat/relation/invite_to_follow';
import { type CallVideoLimitType, showCallVideoLimit, showSendMsgLimit } from '#/features/chat/relation/limit_prompts';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { LiveInfoModel } from '#/model/live_info';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { getImCompanyCallSendFollowAttentionTimes, setImCompanyCallSendFollowAttentionTimes } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { heOrShe } from '#/utils/user_texts';
import { offerDiamonds } from './price';

export interface CallConditions {
  /** The action token for the room in which the other may be. */
  token?: string;
  /** Replaces the prompt for the real-name certificate. */
  handleUnRealNameFunc?: () => void;
}

/** The app's own reasons against a call, for the statistics, beside the server's. */
export const Blocked = { permission: 97, offline: 98, onMic: 99 };

/**
 * Whether the user may call the other, or with `isReceiver` 1 answer the call. If not, a toast or dialog says why, and
 * offers what is missing.
 */
export async function handleCallConditions(user: UserInfo, isReceiver: 0 | 1, how: CallConditions = {}) {
  const isHere = here();
  const answer = await imAction.getUserCanGoCompanyRoomStatus(user.id, isReceiver);
  const reason = answer.read(({ checkres }) => int(-1).read(checkres));
  if (reason === undefined) {
    toastFailure(answer);
    return false;
  }
  if (!isReceiver && !isHere()) return false;
  if (reason !== 0) trackCallBlocked(reason, isReceiver);
  if (reason === 0 || (isReceiver && reason in missingFollows)) return ensurePermissions(isReceiver);
  const limit = missingFollows[reason];
  if (limit) void offerToFollow(user, limit);
  else void objections[reason]?.(user, how);
  return false;
}

export const trackCallBlocked = (reason: number, isReceiver: 0 | 1) =>
  trackImClickVideo({ uid: undefined, to_uid: undefined, source: undefined, isReceiver, reason });

async function ensurePermissions(isReceiver: 0 | 1): Promise<boolean> {
  const hasCamera = await permissionUtil.checkCameraPermission('视频通话');
  if (hasCamera && (await permissionUtil.checkMicroPhonePermission())) return true;
  trackCallBlocked(Blocked.permission, isReceiver);
  return hasCamera && permissionUtil.requestMicroPhonePermission();
}

/** By the server's reason: who must follow whom first. It only stops the caller. */
const missingFollows: Record<number, CallVideoLimitType> = {
  9: 'FOCUS',
  10: 'INVITE',
  11: 'FOCUS',
  12: 'FOCUSANDINVITF',
};

const objections: Record<number, (user: UserInfo, how: CallConditions) => unknown> = {
  1: async () => {
    const isHere = here();
    const balance = await payAdapter.getMyBalance();
    return balance ? offerDiamonds(balance.diamond.num, isHere) : toastNoAnswer();
  },
  2: (user) => showSendMsgLimit(user, 'VIDEO'),
  3: (_, { handleUnRealNameFunc = askToCertify }) => handleUnRealNameFunc(),
  4: sayBusy,
  5: (user, how) => (user.isHidingNoble ? sayBusy() : offerRoom(user, how)),
  6: () => showToastWidget('你已将对方拉黑，不能进行视频通话'),
  7: () => showToastWidget('对方将你拉黑了，不能进行视频通话'),
  8: () => showToastWidget('视频通话异常，请稍后再试'),
};

function sayBusy() {
  showToastWidget('对方正忙，稍后再试吧');
}

async function askToCertify() {
  const content = '视频通话需要进行实名认证哦，快去进行认证吧';
  if (await showConfirmDialog({ title: '实名认证', content, confirmText: '立刻认证' })) jumpUtil.jumpToAttestPage();
}

/** The other is in a live room: offers to go there. */
async function offerRoom(user: UserInfo, { token }: CallConditions) {
  const who = heOrShe(user, '她');
  const title = `${who}正在直播间中玩哦～是否前去找${who}`;
  if (!(await showConfirmDialog({ title, confirmText: `去找${who}`, cancelText: '等会儿去' }))) return;
  const isHere = here();
  const states = await roomAction.doGetUserLiveState(user.id);
  if (!isHere()) return;
  if (!states) return toastNoAnswer();
  const state = states[user.id];
  const place = isMap(state) ? LiveInfoModel.fromJson(state) : user.liveinfo;
  if (!place?.roomId) return showToastWidget(`${who}已离开直播间`);
  const { roomId, liveId, roomType } = place;
  await jumpToRoom(new RoomInfo({ roomId, liveId, roomType }), 'dynamic_friend', { actionToken: token });
}

// Following each other.

async function offerToFollow(user: UserInfo, limit: CallVideoLimitType) {
  if (!(await showCallVideoLimit(user, limit))) return;
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  if (limit === 'INVITE') return invite(user);
  if (limit === 'FOCUSANDINVITF') trackCompanyCallFollowAndInvite(2, me);
  const follows = await friendAction.doPostFollowWithUserId(user.id);
  if (limit === 'FOCUS') trackCompanyCallFollowAndInvite(1, me);
  if (!follows) return;
  emiter.emit('dynamic_follow_success', user.id);
  showToastWidget('关注成功');
  if (limit === 'FOCUSANDINVITF') await invite(user, true);
}

/** Invites the other to follow back, a few times a day at most. `isQuiet`: a toast only tells that it failed. */
async function invite(user: UserInfo, isQuiet = false) {
  const times = getImCompanyCallSendFollowAttentionTimes(user.id);
  if (times >= DorvZTConfigManager.instance.imInviteTimes) {
    if (!isQuiet) showToastWidget(`今天已经发过${times}次邀请了`);
    return;
  }
  maidianApi.upload('invitefollow_button_click', 'visit');
  if (!isQuiet) trackCompanyCallFollowAndInvite(3, Dadavav.instance.currentLogonUser?.id ?? 0);
  if (!(await sendInviteGuide(user))) return showToastWidget('邀请没有发出，请稍后重试');
  setImCompanyCallSendFollowAttentionTimes(user.id, times + 1);
  if (!isQuiet) showToastWidget('已发出邀请');
}
