import { Logger } from '#/base/logger';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import type { RoomController } from '../room_controller';
import { askForPhoneNumber, type MicApplicants } from './applicants';

/** Whether the user can pay for the mic: men do, with a membership of the host, with a card, or with diamonds. */
export async function checkUserCanRequestJoinLiveDirectly(room: RoomController): Promise<boolean> {
  const { gender } = Dadavav.instance.currentLogonUser ?? {};
  if (gender !== Gender.male) return gender === Gender.female;
  const { linkCard = 0, linkMoney = 0 } = room.roomInfo;
  if (room.kind.membership && !room.membership.vipAccount) await room.membership.handleGetVipAccount();
  if (room.membership.paysMic || linkCard > 0) return true;
  const canPay = () => (payAdapter.balance?.diamond.num ?? 0) >= linkMoney;
  if (canPay()) return true;
  await payAdapter.getMyBalance();
  return canPay();
}

/** Says why the server doesn't let the user apply. `manual`: he has tapped a button. */
export function explainRefusal(applicants: MicApplicants, code: number, message: string, manual: boolean) {
  Logger.warning(`request join live failed with error code: ${code}, error msg: ${message}, manual: ${manual}`);
  const say = () => showToastWidget(message, { duration: 3000 });
  const answers: Record<number, () => unknown> = {
    812() {
      if (!manual) return; // he hasn't asked for anything
      showChargeDialog();
      say();
    },
    908: () => askForPhoneNumber(say),
    1054: showMatchmakersKeptOff,
    1204: () => applicants.handleRealNameCertificatePrompt(),
  };
  (answers[code] ?? say)();
}
