import { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import type { RoomController } from '#/features/room/room_controller';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The request switches the gender back and forth, so that a second one after a lost answer would undo the first. */
const correcting = new Act(
  async (guest: UserInfo, room: RoomController) => {
    const now = await userAction.doGetOtherUserInfo(guest.id);
    if (now?.gender !== Gender.female) return new ApiResponse(now ? 0 : -1);
    const seat = room.checkUserOnLive(guest.id);
    if (seat) await room.moderation.kickUserOffLive(seat);
    await new Promise((done) => setTimeout(done, 1000));
    return userAction.doModifyGender(guest.id);
  },
  { to: ({ id }) => id },
);

/** For a man who has registered as a woman. He is taken off the woman's seat first. */
export async function correctGender(guest: UserInfo, room: RoomController) {
  if (guest.gender !== Gender.female) return Logger.info('skip this alert female guest gender request');
  const answer = await correcting.run(guest, room);
  if (!answer) return;
  if (answer.errorCode !== 0) return toastFailure(answer);
  showToastWidget('修改成功');
  guest.gender = Gender.male;
  room.presence.handleUserInfoUpdate(guest);
  await room.sending.sendUserInfoUpdatedCtrlMsg(guest.id);
}
