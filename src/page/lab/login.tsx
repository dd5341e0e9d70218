import { ApiResponse } from '#/api/api_common';
import { nav } from '#/base/navigation';
import { showRiskDialog } from '#/components/dialog/risk_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { showBanNotice } from '#/features/login/login_answer';
import { showSuspendAccountNotNormalTipDialog } from '#/features/login/suspend_dialogs';
import { AppStateUtil } from '#/features/start/app_state_util';
import { SuspendModel } from '#/model/suspend';
import { openRegionPicker } from '#/page/login/region_picker';
import { Ways } from './ways';

const closed = { data: new ApiResponse(721), nick: '苏念', uid: 1 };
const ban = SuspendModel.fromJson({ reason: '发布广告', duration: '7天', deduct_diamond: 500 });

const places: Record<string, () => unknown> = {
  恢复账号: () => nav.push('/recoveraccount', closed),
  手机号不能再注册: () => nav.push('/recoveraccount', { ...closed, account_status: 2 }),
  绑定手机号: () => nav.push('/not_bindding_wechat_login', { source: 'lab' }),
  人脸认证: () => nav.push('login_face_verify'),
  真人认证: () => nav.push('personal/face_verify'),
  实名认证: () => nav.push('/attest', { defalut_page: 1 }),
  认证成功: () => nav.push('login_face_verify_result', { verify_status: true }),
  认证失败: () => nav.push('login_face_verify_result'),
  选择国家和地区: openRegionPicker,
  账号封禁: () => showSuspendAccountNotNormalTipDialog(ban),
  封号提示: () => showBanNotice('您的账号因违规已被封禁'),
  风险提示: showRiskDialog,
};

void AppStateUtil.init();
void jverifyPreLogin.init();
void DorvZTConfigManager.instance.loadDynConfigBeforeLogon();

/** Pages around the login that are hard to come by. */
export default function LoginLab() {
  return <Ways ways={places} />;
}
