import type { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { showRiskDialog } from '#/components/dialog/risk_dialog';
import { showSupervisorOperateAlert } from '#/components/dialog/supervisor_operate_alert';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { ClosedAccount, WeChatLoginModel } from '#/model/login';
import { SuspendModel } from '#/model/suspend';
import { finishLogin, type LoginFrom, type LoginOptions } from './finish_login';
import { showSuspendAccountNotNormalTipDialog } from './suspend_dialogs';

const RECOVERABLE = 721;
const SUSPENDED = 2030;
const RISK = 2035;

/** An account of another firm that still needs a phone number. */
export interface Binding {
  to: 'Wechat' | 'Apple';
  unionId: string;
}

/**
 * What has become of a login. "lost": the server let the user in, but didn't say who it is. "told": the user has read in
 * a dialog or on a page why not. "refused": the caller has to say it.
 */
export type LoginOutcome = 'in' | 'lost' | 'told' | 'refused';

/** Goes on with the server's answer to a login with a phone number. */
export async function takeAnswer(
  answer: ApiResponse,
  from: 'Phone' | 'JiGuang',
  options?: LoginOptions,
): Promise<LoginOutcome> {
  reportAnswer(answer, from);
  const login = answer.read((data) => WeChatLoginModel.fromJson(data));
  if (login) return (await finishLogin(from, login, options)) ? 'in' : 'lost';
  return explainRefusal(answer, from) ? 'told' : 'refused';
}

export function reportAnswer(answer: ApiResponse, from: 'Phone' | 'JiGuang') {
  const isNew = answer.read((data) => data.first_login === true);
  const info = {
    errmsg: answer.errorMsg,
    errocode: String(answer.errorCode),
    is_new: isNew ? '1' : '0',
    way: from === 'Phone' ? 'test' : 'quicklogin',
    layout: UserConfigManager.instance.layout,
  };
  maidianApi.upload('login_callback_logonresult', 'action', info, { realTime: true });
}

/** Shows why an account is kept out, however its owner logs in. False for all other refusals. */
export function explainRefusal(answer: ApiResponse, from: LoginFrom): boolean {
  switch (answer.errorCode) {
    case RECOVERABLE:
      recover(answer, from);
      return true;
    case RISK:
      if (from === 'Apple') return false;
      void showRiskDialog();
      return true;
    case SUSPENDED: {
      const ban = answer.readAny((data) => SuspendModel.fromJson(data));
      if (ban) void showSuspendAccountNotNormalTipDialog(ban);
      else if (from !== 'Wechat') void showBanNotice(answer.errorMsg);
      return !!ban || from !== 'Wechat';
    }
    default:
      return false;
  }
}

/** The account was closed within the last 30 days. */
function recover(answer: ApiResponse, from: LoginFrom) {
  const account = answer.readAny((data) => ClosedAccount.fromJson(data)) ?? ClosedAccount.fromJson({});
  const { accountStatus, session, uid, nick } = account;
  const about = { data: answer, account_status: accountStatus, sid: session, uid, nick, login_from: from };
  nav.reset('/recoveraccount', about);
}

export async function showBanNotice(content = '') {
  await showSupervisorOperateAlert({ title: '封号提示', content });
  maidianApi.upload('matchmaker_violation_notice_confirm', 'click');
}
