import type { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { registry } from '#/base/controller';
import { here, type Route } from '#/base/navigation';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomController } from '../room_controller';
import { replaceByRoomPage } from '../room_pages';
import { endWithPage } from '../unentered';

interface Way {
  /** From which the user has opened it. */
  page: Route;
  /** What has to be done before he comes in. */
  prepare: (room: RoomController) => Promise<unknown>;
  /** He has gone elsewhere meanwhile. */
  isGivenUp: () => boolean;
}

/** Takes the user into a room that the server has made for him. Nothing where he doesn't come in: then it ends. */
export async function enterOwnRoom(answer: ApiResponse, { page, prepare, isGivenUp }: Way) {
  const room = RoomController.createRoomWithResponse(answer, 'open_room');
  if (!room) return void toastFailure(answer);
  const isHere = here();
  const { roomInfo } = room;
  if (!roomInfo.kind.page) {
    await room.actionAgent.closeMorvaRoom();
    return void showToastWidget('暂不支持该直播间类型，请升级到最新版本');
  }
  registry.put(room, roomInfo.roomId);
  await prepare(room);
  if (isGivenUp() || !isHere()) return void room.actionAgent.closeMorvaRoom();
  room.publishing.agree(); // to be heard there he has opened it
  const pushes = answer.readOr(0, ({ push_times }) => Number(push_times) || 0);
  void endWithPage(room, replaceByRoomPage(page, roomInfo, { push_times: pushes }));
  return room;
}
