import { type ApiResponse, asksForIdentity } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showPortraitPrompt } from '#/components/dialog/portrait_prompt';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { showVipPay } from '#/features/vip/vip_pay';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';

// Prompts for features that need a portrait, a certification or a membership first.

/** The refused actions, with their numbers in the statistics. */
const ACTIONS = {
  sayHello: { oper_type: 1, bloct_type: 2 },
  publishAction: { oper_type: 5, bloct_type: 6 },
  likeAction: { oper_type: 6, bloct_type: 7 },
  commentAction: { oper_type: 7, bloct_type: 8 },
  matchWomen: { oper_type: 8, bloct_type: 5 },
  nearClient: { oper_type: 9, bloct_type: 9 },
  blindBar: { oper_type: 10, bloct_type: 3 },
};

export interface Interruption {
  action?: keyof typeof ACTIONS;
  /** The user whom the action was for. */
  toPersonId?: number;
  /** The server's code for the refusal. */
  errorCode?: number;
}

const NO_PORTRAIT = 900;
const NOT_CERTIFIED = 901;

/** True if the user has an approved portrait. Otherwise asks for one; `text` says what it is good for. */
export function interruptActionWithoutPortrait(text: string, about: Interruption = {}): boolean {
  const me = Dadavav.instance.currentLogonUser;
  if (!me?.isAvatarInReview && me?.portraitCheck === 1) return true;
  trackInterruption(about);
  if (me?.isAvatarInReview) showToastWidget('头像急速审核中，审核通过就可以操作啦，还请耐心等待哦~');
  else void askForPortrait(text, about.errorCode);
  return false;
}

/**
 * Says why the server has refused something. If it wants a portrait or certification first, and the user hasn't gone on to
 * another page, it asks for that; `text` says what it is good for.
 */
export function tellRefusal(
  { errorCode, errorMsg }: Pick<ApiResponse, 'errorCode' | 'errorMsg'>,
  isHere: () => boolean,
  text: string,
  about: Interruption = {},
) {
  const isUnknownToOthers = asksForIdentity({ errorCode }) && isHere();
  // With an approved portrait, the server's words say what is missing.
  if (!isUnknownToOthers || interruptActionWithoutPortrait(text, { ...about, errorCode })) toastFailure({ errorMsg });
}

async function askForPortrait(text: string, errorCode = NO_PORTRAIT) {
  if (!(await showPortraitPrompt(text))) return;
  if (errorCode === NO_PORTRAIT) await showQuickUploadAvatar();
  else if (errorCode === NOT_CERTIFIED) await jumpUtil.jumpToCertifyPage();
}

function trackInterruption({ action, toPersonId }: Interruption) {
  const { currentLogonUser: me } = Dadavav.instance;
  if (!action) return;
  maidianApi.upload('hall_bloct_stranger_scenario', 'click', {
    gender: me?.gender === Gender.female ? 0 : me?.gender === Gender.male ? 1 : -1,
    portrait_check: me?.isAvatarInReview ? 0 : ({ 0: 3, 1: 1, 2: 2 }[me?.portraitCheck ?? 0] ?? -1),
    location: me?.location,
    uid: me?.id,
    ...ACTIONS[action],
    to_uid: toPersonId,
    bloct_time: Date.now(),
  });
}

/** Features with a limit for users who aren't certified or members. */
type LimitFeatureType = 'thumbUp' | 'sendMsg' | 'sendVoiceMsg' | 'sendImageMsg';

/** Limits for one day. A negative count of people means no limit. */
interface Limits {
  limitMemberCount?: number;
  /** For each of them. */
  limitMsgCount?: number;
}

export async function showForbidFeatureWithVipDialog(feature: LimitFeatureType, limits: Limits = {}) {
  if (feature === 'thumbUp') return showVipPay(MORE_LIKES);
  const title = offerOf(feature, '开通VIP', limits);
  if (!(await showConfirmDialog({ title, confirmText: '去开通' }))) return;
  if (hostPlatform() === 'ios') showToastWidget('开通会员功能暂未开放');
  else showVipPay(0);
}
/** The number of its banner. */
const MORE_LIKES = 3;

export function showForbidFeatureWithRealNameCertificatedDialog(feature: LimitFeatureType, limits: Limits = {}) {
  const me = Dadavav.instance.currentLogonUser;
  const isFaceless = me?.defaultPortrait === 1 && !me.isAvatarInReview;
  const limitMemberCount =
    feature === 'sendMsg' && isFaceless
      ? DorvZTConfigManager.instance.femaleTotalMsgLimit?.conPrimaryLimit
      : limits.limitMemberCount;
  return offerCertificate(offerOf(feature, '通过真人实名认证', { ...limits, limitMemberCount }));
}

export const showForbidFeatureWithFaceVerifiedDialog = (feature: LimitFeatureType, limits: Limits = {}) =>
  offerCertificate(offerOf(feature, '通过真人认证', limits));

async function offerCertificate(title: string) {
  if (await showConfirmDialog({ title, confirmText: '去认证' })) await jumpUtil.jumpToCertifyPage();
}

function offerOf(feature: LimitFeatureType, way: string, { limitMemberCount = 0, limitMsgCount = 0 }: Limits): string {
  const people = `每日最多给${limitMemberCount < 0 ? '每个' : limitMemberCount}人`;
  const messages = limitMsgCount > 0 ? `${limitMsgCount}条` : '';
  return {
    thumbUp: `${people}点赞，${way}解锁更多点赞`,
    sendMsg: `${people}发${messages}消息，${way}解锁无限发消息`,
    sendVoiceMsg: `${way}，解锁发送语音消息`,
    sendImageMsg: `${way}，解锁发送图片消息`,
  }[feature];
}

const goodOfPortrait: Record<LimitFeatureType, string> = {
  thumbUp: '上传真实头像点赞更多用户',
  sendMsg: '上传真实头像给更多人发消息',
  sendVoiceMsg: '上传真实头像，解锁发送语音消息',
  sendImageMsg: '上传真实头像，解锁发送图片消息',
};

export async function showForbidFeatureWithUploadAvatarDialog(feature: LimitFeatureType) {
  maidianApi.upload('like_block_show', 'visit');
  if (!(await showPortraitPrompt(goodOfPortrait[feature])) || needWashWhite()) return;
  TrackEventIdUploadAvatar.trackHeadMyPopClick();
  maidianApi.upload('like_block_click', 'click');
  await showQuickUploadAvatar({ source: 'data_head_way' });
}
