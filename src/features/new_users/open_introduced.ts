import { jumpUtil } from '#/components/open_person';
import { traceLoginIntroduceJumpLiveRoom, traceLoginIntroduceJumpUserDataPage } from '#/control/track/track_new_users';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { ActionTokenUtil } from '#/utils/action_token_util';

/** Opens the room in which a recommended user is live, or else their profile. */
export async function openIntroduced(user: UserInfo) {
  const { liveId, roomId, roomType } = user.liveinfo ?? {};
  if (!liveId || !roomId || !roomType) {
    traceLoginIntroduceJumpUserDataPage(user.id);
    return void jumpUtil.jumpToUserDataPage(user);
  }
  traceLoginIntroduceJumpLiveRoom(user.id, roomType);
  const actionToken = ActionTokenUtil.getRoomActionToken('homepage_recommend_card');
  await jumpToRoom(new RoomInfo({ liveId, roomId, roomType }), 'recommend_card', { actionToken });
}
