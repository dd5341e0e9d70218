import type { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { registry } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomController } from '../room_controller';
import { replaceByRoomPage } from '../room_pages';
import { endWithPage } from '../unentered';

/**
 * Puts the page of a room that the server has made for the user in the place of `page`, where it was asked for. Gives
 * nothing if that fails, or if the user has left `page` meanwhile: then the room ends.
 */
export async function enterOwnRoom(
  answer: ApiResponse,
  page: Route,
  prepare: (room: RoomController) => Promise<unknown>,
) {
  const room = RoomController.createRoomWithResponse(answer, 'open_room');
  if (!room) return void toastFailure(answer);
  const { roomInfo } = room;
  if (!roomInfo.kind.page) {
    await room.actionAgent.closeMorvaRoom();
    return void showToastWidget('暂不支持该直播间类型，请升级到最新版本');
  }
  await prepare(room);
  if (!nav.stack.includes(page)) return void room.actionAgent.closeMorvaRoom();
  registry.put(room, roomInfo.roomId);
  room.publishing.agree();
  const pushes = answer.readOr(0, ({ push_times }) => Number(push_times) || 0);
  void endWithPage(room, replaceByRoomPage(page, roomInfo, { push_times: pushes }));
  return room;
}
