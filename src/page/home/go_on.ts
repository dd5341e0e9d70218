import { Logger } from '#/base/logger';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { askToGoOn, findUnfinished } from '#/features/room/unfinished';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

/** Offers to go back to the room where the user was on the mic when the app ended. Tells whether there is one. */
export async function offerToGoOn({ liveinfo: live }: UserInfo): Promise<boolean> {
  if (live?.state !== 1) return false;
  const room = await findUnfinished(live);
  if (!room || room.kind.isCall) return false; // calls end with the app
  prompt(() => ask(room));
  return true;
}

async function ask(room: RoomInfo) {
  const entered = RoomAgent.getLatestRegisterRoom();
  if (entered)
    return Logger.info(`has joined room: ${entered.roomInfo.roomId}, skip show the resume join live alert dialog`);
  if (await askToGoOn(room, '继续', '取消')) await jumpToRoom(room, 'resume_join_live', { acceptInvite: true });
}
