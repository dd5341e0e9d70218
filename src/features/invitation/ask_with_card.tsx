import type { ReactElement } from 'react';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { thisLogin } from '#/features/login/this_login';
import { attempt } from '#/utils/attempt';
import { opened, type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { handleShield } from './shield';

/** Undefined if the card was closed in another way, for example by the back key. */
type Outcome = 'accepted' | 'refused' | 'expired' | undefined;

interface Answers {
  onConfirm: () => void;
  onRefuse: () => void;
}

/** Shows a card until the user answers or its time is up. After a yes it stays until the user is in the room. */
export async function askWithCard(
  card: (answers: Answers) => ReactElement,
  accept: () => Promise<unknown>,
  look: QuestionLook = { isUnasked: true },
): Promise<Outcome> {
  let outcome: Outcome;
  /** Only the first outcome counts. */
  const end = async (how: Outcome) => {
    if (outcome) return;
    outcome = how;
    if (how === 'accepted') await attempt('accept invitation', accept);
    dialog.close();
  };
  const view = card({ onConfirm: () => void end('accepted'), onRefuse: () => void end('refused') });
  const dialog = opened(() => showQuestion(view, look));
  const seconds = DorvZTConfigManager.instance.closeInviteDialogTime;
  const stopTimer = thisLogin().after(seconds * 1000, () => void end('expired'));
  await dialog.answer;
  stopTimer();
  if (outcome) void attempt('shield', handleShield);
  return outcome;
}
