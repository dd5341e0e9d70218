import type { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { showQuickUploadAvatar } from '#/components/avatar/quick_upload_avatar';
import { showModalDialog } from '#/components/dialog/modal_dialog';
import { showPortraitPrompt } from '#/components/dialog/portrait_prompt';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showToastWidget } from '#/utils/toast/toast_util';
import { jumpUtil } from './jump_util';
import { needWashWhite } from './risk_control_manager';

// What a user can't do before the house knows more of him, and the way there.

/** What he wanted, and how the statistics count that and why it was refused. */
const ACTIONS = {
  sayHello: { oper_type: 1, bloct_type: 2 },
  publishAction: { oper_type: 5, bloct_type: 6 },
  likeAction: { oper_type: 6, bloct_type: 7 },
  commentAction: { oper_type: 7, bloct_type: 8 },
  matchWomen: { oper_type: 8, bloct_type: 5 },
  nearClient: { oper_type: 9, bloct_type: 9 },
  blindBar: { oper_type: 10, bloct_type: 3 },
};

interface Interruption {
  action?: keyof typeof ACTIONS;
  /** Whom it was meant for. */
  toPersonId?: number;
  /** By which the server refused it. */
  errorCode?: number;
}

const NO_PORTRAIT = 900;
const NOT_CERTIFIED = 901;

/** True for a user with an approved portrait. Others are told what is missing: `text` is what a portrait is good for. */
export function interruptActionWithoutPortrait(text: string, about: Interruption = {}): boolean {
  const me = Dadavav.instance.currentLogonUser;
  if (!me?.isAvatarInReview && me?.portraitCheck === 1) return true;
  trackInterruption(about);
  if (me?.isAvatarInReview) showToastWidget('头像急速审核中，审核通过就可以操作啦，还请耐心等待哦~');
  else void askForPortrait(text, about.errorCode);
  return false;
}

/**
 * Says why the server has refused something. Where the user is to show who he is first, he is led there; `text` tells
 * what that is good for.
 */
export function tellRefusal({ errorCode, errorMsg }: ApiResponse, text = '', about: Interruption = {}) {
  const isUnknownToOthers = !!text && errorCode >= NO_PORTRAIT && errorCode <= 902;
  // The server may know better what is missing.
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

/** He has liked as many people today as he may. */
export async function offerMoreLikes(by: 'portrait' | 'realName', limit = 0) {
  if (by === 'realName') {
    const title = `每日最多给${limit}人点赞，通过真人实名认证解锁更多点赞`;
    if (await showModalDialog({ title, confirmText: '去认证' })) await jumpUtil.jumpToCertifyPage();
    return;
  }
  maidianApi.upload('like_block_show', 'visit');
  if (!(await showPortraitPrompt('上传真实头像点赞更多用户')) || needWashWhite()) return;
  TrackEventIdUploadAvatar.trackHeadMyPopClick();
  maidianApi.upload('like_block_click', 'click');
  await showQuickUploadAvatar('data_head_way');
}
