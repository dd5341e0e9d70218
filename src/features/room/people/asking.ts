import { Logger } from '#/base/logger';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import { MicRefusal } from '../mic/mic_refusals';
import type { RoomController } from '../room_controller';
import type { MicApplicants } from './applicants';

/** Whether the user can pay for the mic. Men do: with a membership of the host, a card, or diamonds. */
export async function checkUserCanRequestJoinLiveDirectly(room: RoomController): Promise<boolean> {
  const { gender } = Dadavav.instance.currentLogonUser ?? {};
  if (gender !== Gender.male) return gender === Gender.female;
  const { linkCard = 0, linkMoney = 0 } = room.roomInfo;
  const { membership, kind } = room;
  if (kind.membership && !membership.vipAccount) await membership.handleGetVipAccount();
  if (membership.paysMic || linkCard > 0 || (payAdapter.balance?.diamond.num ?? 0) >= linkMoney) return true;
  const balance = await payAdapter.getMyBalance();
  return !balance || balance.diamond.num >= linkMoney; // without an answer the server decides
}

interface Asked {
  /** The user has tapped a button. */
  manual: boolean;
  /** False once another page or dialog is open: then there is only a toast. */
  isHere: () => boolean;
}

/** Tells why the server refuses the application, and opens what the user needs for it. */
export function explainRefusal(applicants: MicApplicants, code: number, message: string, { manual, isHere }: Asked) {
  Logger.warning(`request join live failed with error code: ${code}, error msg: ${message}, manual: ${manual}`);
  const say = () => showToastWidget(message, { duration: 3000 });
  const answers: Record<number, () => unknown> = {
    [MicRefusal.noMoney]() {
      void showChargeDialog();
      say();
    },
    [MicRefusal.noPhone]: () => withPhone('room_apply', say),
    [MicRefusal.isMatchmaker]: showMatchmakersKeptOff,
    [MicRefusal.noRealName]: () => applicants.handleRealNameCertificatePrompt(),
  };
  if (code === MicRefusal.noMoney && !manual) return;
  const answer = isHere() ? answers[code] : undefined;
  (answer ?? say)();
}
