import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { nav, whileHere } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { ShowProgressHud } from '#/utils/show_progress_hud';

/** Says that only matchmakers can withdraw. `canApply`: offers to become one. */
export async function tellMatchmakersOnly({ canApply }: { canApply: boolean }) {
  const question = { title: '成为红娘/月老后可申请提现', confirmText: canApply ? '立即申请' : '确定' };
  const isConfirmed = await showConfirmDialog(question);
  if (!isConfirmed || !canApply) return;
  const answer = await whileHere(ShowProgressHud.during(userAction.doGetHostTask()));
  if (!answer) return;
  if (answer.errorCode !== 0) return toastFailure(answer);
  void nav.push('/registered_h5_application');
}
