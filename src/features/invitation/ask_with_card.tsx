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
  const settle = (how: Outcome) => {
    if (outcome) return false;
    callOff();
    outcome = how;
    return true;
  };
  const closeAs = (how: Outcome) => () => {
    if (settle(how)) dialog.close();
  };
  const onConfirm = async () => {
    if (!settle('accepted')) return;
    await attempt('accept invitation', accept);
    dialog.close();
  };
  const view = card({ onConfirm, onRefuse: closeAs('refused') });
  const dialog = opened(() => showQuestion(view, look));
  const callOff = thisLogin().after(DorvZTConfigManager.instance.closeInviteDialogTime * 1000, closeAs('expired'));
  await dialog.answer;
  callOff();
  if (outcome) void attempt('shield', handleShield);
  return outcome;
}
