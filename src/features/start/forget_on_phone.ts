import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { setSearchContentList } from '#/utils/prefs/home';
import { setVoiceRoomTitle } from '#/utils/prefs/live_room';
import { setCurrentUserLocationInfo, setIsNewUser } from '#/utils/prefs/login';
import { clearToastStatus } from '#/utils/prefs/profile';

/** At logout: removes from the phone what its next user would see of this one. */
export function forgetOnPhone() {
  setIsNewUser(false);
  setSearchContentList([]);
  setVoiceRoomTitle('');
  setCurrentUserLocationInfo([]);
  clearToastStatus();
  return LocalNotification.cancelAllNotification();
}
