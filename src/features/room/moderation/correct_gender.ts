import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import type { RoomController } from '#/features/room/room_controller';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Corrects the record of a man who has registered as a woman. A guest on the mic leaves the woman's seat first. */
export async function correctGender(guest: UserInfo, room: RoomController) {
  if (guest.gender !== Gender.female) return Logger.info('skip this alert female guest gender request');
  const seat = room.checkUserOnLive(guest.id);
  if (seat) await room.moderation.kickUserOffLive(seat);
  await new Promise((done) => setTimeout(done, 1000));
  const answer = await userAction.doModifyGender(guest.id);
  if (answer.errorCode !== 0) return toastFailure(answer);
  showToastWidget('修改成功');
  guest.gender = Gender.male;
  room.presence.handleUserInfoUpdate(guest);
  await room.sending.sendUserInfoUpdatedCtrlMsg(guest.id);
}
