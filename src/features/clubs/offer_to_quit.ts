import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { Group } from '#/model/group';
import { quit } from './membership';

/** Asks first. */
export async function offerToQuit(club: Group) {
  maidianApi.upload('blindhome_quitpop', 'click');
  if (!(await showConfirmDialog({ title: '确定退出相亲吧吗？', destructive: true }))) return;
  const answer = await quit(club);
  if (!answer) return;
  if (answer.errorCode === 0) maidianApi.upload('quit_blindhome_successful', 'click', { gid: String(club.gid) });
  else toastFailure(answer);
  maidianApi.upload('blindhome_quitpop_agree', 'click');
}
