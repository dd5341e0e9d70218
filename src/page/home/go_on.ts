import { Logger } from '#/base/logger';
import { untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { askToGoOn, findUnfinished } from '#/features/room/unfinished';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

/** Leads somebody back whose app has gone while he was on the mic. Tells whether that is so. */
export async function offerToGoOn({ liveinfo: live }: UserInfo): Promise<boolean> {
  if (live?.state !== 1) return false;
  const room = await untilTold(thisLogin(), () => findUnfinished(live));
  if (!room || room.kind.isCall) return false; // a call is over
  prompt(() => ask(room));
  return true;
}

async function ask(room: RoomInfo) {
  const entered = RoomAgent.getLatestRegisterRoom();
  if (entered)
    return Logger.info(`has joined room: ${entered.roomInfo.roomId}, skip show the resume join live alert dialog`);
  if (await askToGoOn(room, '继续', '取消')) await jumpToRoom(room, 'resume_join_live', { acceptInvite: true });
}
