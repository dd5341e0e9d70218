import { RandomLiveRoomLevel, TaskAction } from '#/api/task_center_action';
import { LocalNotificationTracker } from '#/control/track/track_notifications';
import { portraitFile } from '#/control/user/portrait_file';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { canSendLocalNotification, saveLastSendLocalNotificationTime } from '#/utils/prefs/home';
import { getKnownAge } from '#/utils/user_texts';

const ROOM = 'quelvar://com.tesmar.morva/enter_room?';

/** After the user has left the app, a notification of the phone invites them into a live room. */
export async function inviteBack() {
  if (!canSendLocalNotification()) return;
  const room = await TaskAction.randomMatchNormalLiveRoom(RandomLiveRoomLevel.introduce, { from: 'quick_blind' });
  const person = room && hostOrGuest(room);
  const icon = person && (await portraitFile(person));
  if (!icon) return;
  const { roomId = '', roomType = '', liveId = '' } = room;
  const { nick, location } = person;
  const age = getKnownAge(person);
  const link = { room_id: roomId, room_type: roomType, live_id: liveId, from: 'backstage' };
  LocalNotification.sendNotificationWithLauncher({
    icon,
    title: `${nick} 邀请你相亲`,
    desc: `${age ? `${age}岁 ` : ''}${location.split('·')[0]}`,
    deeplink: ROOM + new URLSearchParams(link),
  });
  LocalNotificationTracker.trackBackStageReceive({ room_id: roomId, room_type: roomType });
  saveLastSendLocalNotificationTime();
}

/** Whom the user would meet there: the guest of the other gender, or else the host. */
function hostOrGuest({ female, male, creator }: RoomInfo) {
  const guest = Dadavav.instance.currentLogonUser?.gender === Gender.male ? female : male;
  const person = guest && guest.id > 0 ? guest : creator;
  return person && person.id > 0 ? person : undefined;
}
