import { maidianApi } from '#/api/maidian';
import { showModalDialog } from '#/components/dialog/modal_dialog';
import { quit } from '#/control/clubs/membership';
import type { Group } from '#/model/group';

/** For the menu of the club's page, "退出吧组". Its owner can't. */
export async function offerToQuit(club: Group) {
  maidianApi.upload('blindhome_quitpop', 'click');
  if (!(await showModalDialog({ title: '确定退出相亲吧吗？' }))) return;
  const answer = await quit(club);
  if (answer?.errorCode === 0) maidianApi.upload('quit_blindhome_successful', 'click', { gid: String(club.gid) });
  if (answer) maidianApi.upload('blindhome_quitpop_agree', 'click');
}
