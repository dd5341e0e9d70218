import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { closeAccount } from '#/features/start/logout';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CODE_LENGTH, SentCodeState } from '../sent_code_state';

export interface ClosingReason {
  reasonId: string;
  /** The user's own words. */
  reasonDesc: string;
}

/** Proves with a phone number whose account it is, and closes it. */
export class ClosingCodeState extends SentCodeState {
  needsFour = false;
  readonly closing = this.own(new Act(() => this.#close()));
  #hasAsked = false;

  constructor(readonly reason: ClosingReason) {
    super();
  }

  get askText() {
    return this.#hasAsked ? this.retryText : '获取验证码';
  }

  typeCode(text: string) {
    this.code = text.replace(/\D/g, '').slice(0, CODE_LENGTH);
    this.needsFour = this.code.length !== CODE_LENGTH;
    this.update();
  }

  /** True if a code was asked for. */
  readonly ask = (): boolean => {
    if (this.secondsLeft) return false;
    const problem = this.problem();
    if (problem) showToastWidget(problem);
    else {
      this.#hasAsked = true;
      void this.askForCode();
    }
    return !problem;
  };

  async #close() {
    const { phone, code, regionCode, requestId, reason } = this;
    if (!phone) return showToastWidget('手机号不能为空');
    if (!code) return showToastWidget('验证码不能为空');
    if (!requestId) return showToastWidget('验证码有误，请重新请求');
    if (!(await showConfirmDialog({ title: '确认注销当前账户吗？', destructive: true }))) return;
    await closeAccount(requestId, phone, code, reason.reasonId, regionCode, reason.reasonDesc);
  }
}
