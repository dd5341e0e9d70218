import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { setSearchContentList } from '#/utils/prefs/home';
import { setVoiceRoomTitle } from '#/utils/prefs/live_room';
import { setCurrentUserLocationInfo, setIsNewUser } from '#/utils/prefs/login';
import { clearToastStatus } from '#/utils/prefs/profile';

/** What the phone's next user would see of whoever has left. */
export function forgetTraces() {
  setIsNewUser(false);
  setSearchContentList([]);
  setVoiceRoomTitle('');
  setCurrentUserLocationInfo([]); // it may be where he lives
  clearToastStatus();
  return LocalNotification.cancelAllNotification(); // in the phone's bar stands who has written what
}
