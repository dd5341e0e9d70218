/*
 * Leads a user through lifting a ban by paying a penalty in diamonds. The two exported functions
 * describe their case as a `Ban` and hand it to `offerToLift`, which asks up to three questions in
 * a row: about the explanation, the deduction and, if the balance is too low, the recharge. Each
 * question is a `Step` whose route closes with true to go on and without a value to stop. The
 * payment runs through one shared `Act`, and each dialog and each agreement is reported under the
 * ban's name.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { payAction } from '#/api/pay_action';
import { emiter } from '#/base/events';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { Act } from '#/control/act';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import type { ProhibitModel, SuspendModel } from '#/model/suspend';
import { showQuestion } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

const TEXT = { size: 14, color: colors.muted };
/**
 * The one error code of the payment that opens the recharge dialog instead of a toast.
 */
const BALANCE_TOO_LOW = 1001;
/** Seconds until the user can agree. */
const READING = 5;

/** A ban that the user can lift by paying a penalty. */
interface Ban {
  /** Its name in the statistics, and in the payment. */
  name: 'banned' | 'limited';
  /**
   * Goes to the payment request as it stands: 'black' for a banned account, 'lock' for a
   * restricted one.
   */
  payment: 'black' | 'lock';
  /**
   * The session that the penalty is paid with. A banned account takes it from the ban, a
   * restricted one from the current login. If it is undefined, no payment is sent.
   */
  sid: string | undefined;
  diamonds: number;
  explanation: ReactNode;
  title: string;
  /** What the user loses beside the diamonds. */
  more?: string;
  /**
   * Runs after a successful payment, just before the toast about it.
   */
  onLifted?: () => void;
  /**
   * Called once the user agrees to recharge; each kind of ban opens a page of its own.
   */
  recharge: () => void;
}

/** The account is banned: there is no login before the penalty is paid. */
export const showSuspendAccountNotNormalTipDialog = (told: SuspendModel) =>
  offerToLift({
    name: 'banned',
    payment: 'black',
    sid: told.session,
    diamonds: told.deductDiamond,
    title: '解除封号',
    more: '，并扣除您收益钱包中的所有收益',
    explanation: (
      <Txt {...TEXT} style={s.text}>
        根据《diri规范》，您的<Red>{told.reason}</Red>
        行为，违反了该规定，属于违约行为，官方已对您进行封号处理，封号周期为<Red>{told.duration}</Red>
        。有鉴于此，您需要向平台交纳<Red>{told.deductDiamond}</Red>钻石和钱包中的所有收益作为违约金，方可解封本账号。
      </Txt>
    ),
    recharge: () => nav.push('/close_account_webView_page', { uid: told.uid }),
  });

/** The logged-in user's account is restricted. */
export const showProhibitAccountNotNormalTipDialog = (told: ProhibitModel) =>
  offerToLift({
    name: 'limited',
    payment: 'lock',
    sid: Dadavav.instance.currentLogonUser?.session,
    diamonds: told.deductDiamond,
    title: '解除封禁',
    explanation: (
      <Txt {...TEXT} style={s.text}>
        根据《diri规范》，您的<Red>{told.reason}</Red>
        行为，违反了该规定，属于违约行为，官方已对您进行封禁处理，封禁周期为<Red>{told.lockLongTime}</Red>
        ，解除封禁时间为{told.lockStopTime}。有鉴于此，您需要向平台交纳<Red>{told.deductDiamond}</Red>
        钻石作为违约金，方可解封本账号。
      </Txt>
    ),
    onLifted() {
      // Not awaited, so that the toast about the success does not wait for it.
      void payAdapter.renew();
      emiter.emit('reward-back-to-top');
    },
    recharge: () => nav.push('/personal/diamond', { isProhibit: true }),
  });

/**
 * Stands outside `offerToLift`, so that separate rounds share it: when the same ban is agreed to
 * again while its payment is unanswered, no second request goes out.
 */
const paying = new Act((payment: Ban['payment'], sid: string) =>
  ShowProgressHud.during(payAction.postConfirmPayRequest(payment, sid)),
);

/** Explains the ban, has the penalty confirmed, and pays it. */
async function offerToLift(ban: Ban) {
  const report = (event: string, kind: 'visit' | 'click') => maidianApi.upload(event, kind, { type: ban.name });
  report('resume_account_pop_up', 'visit');
  // Cancelling gives no true value and ends the whole round here, before anything is paid. The
  // same holds for the next question.
  if (!(await showQuestion<boolean>(<Explanation>{ban.explanation}</Explanation>))) return;
  report('resume_account_agree_click', 'click');

  report('resume_account_double_check_pop_up', 'visit');
  if (!(await showQuestion<boolean>(<Confirmation {...ban} />))) return;
  report('resume_account_double_check_agree_click', 'click');

  if (ban.sid === undefined) return;
  const answer = await paying.run(ban.payment, ban.sid);
  // There is no answer if, for instance, an earlier round is still paying. That round shows the
  // result, so this one ends silently.
  if (!answer) return;
  const { errorCode, errorMsg } = answer;
  if (errorCode === 0) ban.onLifted?.();
  // Code 0 shows the success, and 1001 goes on to the recharge below. With any other code the user
  // reads the server's message, or '解封失败' if that is empty.
  if (errorCode !== BALANCE_TOO_LOW) return showToastWidget(errorCode === 0 ? '您已成功解封' : errorMsg || '解封失败');

  report('insufficient_fund_pop_up', 'visit');
  if (!(await showQuestion<boolean>(<BalanceTooLow />))) return;
  report('insufficient_fund_charge_click', 'click');
  ban.recharge();
}

/**
 * Counts down with one timeout per second: each change of `left` runs the effect again, which sets
 * the next one. So the label goes from 5s to 1s, and at 0 no timer is set, the text changes and
 * the button can be pressed.
 */
function Explanation({ children }: { children: ReactNode }) {
  const [left, setLeft] = useState(READING);
  useEffect(() => {
    if (!left) return;
    const timer = setTimeout(() => setLeft(left - 1), 1000);
    // Without this, a dialog closed in the middle of the count would leave its timeout pending.
    return () => clearTimeout(timer);
  }, [left]);
  const agree = left ? `申请解封${left}s` : '同意并申请解封';
  return (
    <Step title="账户异常" agree={agree} waiting={left > 0}>
      {children}
    </Step>
  );
}

/**
 * Takes the whole ban as its props. A restricted account has no `more`, and React renders
 * undefined as nothing, so with 30 diamonds the sentence runs 扣除30钻石，扣除成功后立即解封.
 */
const Confirmation = ({ title, diamonds, more }: Ban) => (
  <Step title={title} agree="确定扣除">
    <Txt {...TEXT} style={[s.text, s.centred]}>
      官方将从您的余额中自动扣除<Red>{diamonds}</Red>钻石{more}，扣除成功后立即解封。
    </Txt>
  </Step>
);

/**
 * The text is a string in braces because plain JSX text would not keep the line break.
 */
const BalanceTooLow = () => (
  <Step title="余额不足" agree="去充值" picture="images/close_account_not_enough_tip.png" canClose>
    <Txt {...TEXT} style={[s.text, s.centred]}>
      {'您的钻石余额不足，充值后成功扣费\n即可自动解封'}
    </Txt>
  </Step>
);

interface StepProps {
  title: string;
  agree: string;
  waiting?: boolean;
  picture?: string;
  /** Has a close button in its corner. */
  canClose?: boolean;
  children: ReactNode;
}

/** A dialog whose result is true if the user goes on. */
function Step({ title, agree, waiting = false, picture, canClose, children }: StepProps) {
  // The value this route is closed with becomes the answer to `showQuestion`: true from the agree
  // button, undefined from the cancel button and the corner.
  const route = useRoute();
  const buttons = (
    <View style={s.buttons}>
      <Tap sinks role="button" onPress={() => route.close()} style={[s.button, s.no]}>
        <Txt size={16} color={colors.faint}>
          取消
        </Txt>
      </Tap>
      <Tap sinks role="button" disabled={waiting} onPress={() => route.close(true)} style={[s.button, s.yes]}>
        <Txt size={16} color={colors.white} lines={1} style={[s.agree, waiting && s.waiting]}>
          {agree}
        </Txt>
      </Tap>
    </View>
  );
  return (
    <Card width={310} buttons={buttons}>
      {picture && <Img src={picture} width={80} height={80} style={s.picture} />}
      {canClose && (
        <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
          <CloseMark />
        </Tap>
      )}
      <Txt size={18} weight={700} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      {children}
    </Card>
  );
}

const Red = ({ children }: { children: ReactNode }) => <Txt color={colors.accent}>{children}</Txt>;

/**
 * The buttons share their row 2 to 3: of a width of 310, the paddings and the gap leave 260, which
 * makes 104 and 156. Digits of equal width keep the label from shifting during the countdown.
 */
const s = sheet({
  picture: { alignSelf: 'center', marginTop: 24 },
  close: { position: 'absolute', right: 0, top: 0, padding: 12 },
  title: { marginTop: 24, textAlign: 'center' },
  text: { marginTop: 14, marginHorizontal: 22, lineHeight: 22 },
  centred: { textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10, paddingHorizontal: 20, paddingTop: 22, paddingBottom: 22 },
  button: { height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  no: { flex: 2, backgroundColor: colors.ground },
  yes: { flex: 3, backgroundColor: colors.accent },
  agree: { fontVariant: ['tabular-nums'] },
  waiting: { opacity: 0.5 },
});
