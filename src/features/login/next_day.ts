import { nav } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { getNextDayLoginStatus, setNextDayLoginStatus } from '#/utils/prefs/login';
import { daysSince } from '#/utils/time_util';

/** Asks somebody for his wishes for a partner, once, the day after he registered. True if the page for that opened. */
export function jumpFillInfoPage(): boolean {
  const user = Dadavav.instance.currentLogonUser;
  if (!user || daysSince(user.registerTime ?? '') !== 1) return false;
  if (getNextDayLoginStatus() || (user.friendAges && user.friendLocations)) return false;
  const page = '/select_friend_info';
  nav.reset(page);
  if (nav.current.name !== page) return false;
  setNextDayLoginStatus();
  return true;
}
