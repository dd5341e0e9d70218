import { showModalDialog } from '#/components/dialog/modal_dialog';
import { Dadavav } from '#/model/dadavav';
import { exitApp } from '#/platform/exit';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { clearToastStatus } from '#/utils/prefs/profile';

/** The back key on the home page. */
export async function askToQuit() {
  const isSure = await showModalDialog({
    title: '确定要离开了吗？',
    cancelText: '我再看看',
    confirmText: '残忍离开',
  });
  if (!isSure) return;
  await setLastLogonUser(Dadavav.instance.currentLogonUser);
  clearToastStatus();
  exitApp();
}
