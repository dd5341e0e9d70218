import type { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { showPictureDialog } from '#/components/dialog/picture_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserFlag } from '#/model/user_flag';
import { getClickMyBlindDateContactCount } from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whether the user's real name is certified. */
export const isCertified = () => !!((Dadavav.instance.currentLogonUser?.userFlag ?? 0) & UserFlag.realName);

/** False for women who aren't certified and have contacted the day's number of card owners. */
export function mayContactMore(): boolean {
  const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
  const { blindFemaleRealNameCount } = DorvZTConfigManager.instance;
  return !isWoman || isCertified() || getClickMyBlindDateContactCount() < blindFemaleRealNameCount;
}

/** True if the user wants to certify. */
export async function showRealNameCertificateTip(): Promise<boolean> {
  const isWanted = await showPictureDialog({
    imageAsset: 'images/real_name_authenciation_top.png',
    imageWidth: 320,
    title: '完成实名认证，你可获得',
    text: '1.更多联系TA的机会\n2.与TA视频聊天\n3.被更多的人看到',
    btnText: '立即认证',
    btnSubText: '(仅需5秒)',
  });
  maidianApi.upload(isWanted ? 'realname_pop_agree' : 'realname_pop_close', 'click');
  return !!isWanted;
}

/** Likes need a more complete profile: offers to open its editor. */
export async function askToImprove() {
  const isWanted = await showPictureDialog({
    imageAsset: 'images/blind_improve_information.png',
    imageWidth: 163,
    title: '需完善个人资料',
    text: '请上传更多照片及完善个人资料信息\n完善后才能发送喜欢哦',
    btnText: '去完善',
  });
  if (!isWanted) return;
  maidianApi.upload('swipe_marriage_profile_card_agree_click', 'click');
  void nav.push('/personal/edit');
}

/** The server has refused a swipe. */
export const tellFailure = ({ errorCode, errorMsg = '' }: ApiResponse) =>
  showToastWidget(`error code: ${errorCode}, error msg: ${errorMsg}`);
