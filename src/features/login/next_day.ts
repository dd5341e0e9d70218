import { nav } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { getNextDayLoginStatus, setNextDayLoginStatus } from '#/utils/prefs/login';
import { daysSince } from '#/utils/time_util';

/** Asks the user for their wishes for a partner, once, the day after the registration. True if the page for that opened. */
export function jumpFillInfoPage(): boolean {
  const user = Dadavav.instance.currentLogonUser;
  if (!user || daysSince(user.registerTime ?? '') !== 1) return false;
  if (getNextDayLoginStatus() || (user.friendAges && user.friendLocations)) return false;
  setNextDayLoginStatus();
  nav.reset('/select_friend_info');
  return true;
}
