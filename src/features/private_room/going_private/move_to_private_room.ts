/*
 * Moves users from a live room to the private one that replaces it: the host creates the new room,
 * a guest jumps into it. Both ways leave the live room first, so a failure afterwards can't return
 * there and closes the room pages instead. A guest's pages stay if another room has been
 * registered by then.
 */
import { repeated } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { madeBy } from '#/features/room/opening/room_opening';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { closeRoomPages, openRoomPage } from '#/features/room/room_pages';
import { endWithPage } from '#/features/room/unentered';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { HostLiveSummaryModel } from '#/model/room_session';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { Guests } from './private_conversion';

const SOURCE = 'turn_private';

/** Closes the host's live room and opens a private one. Its page invites the guests. */
export async function turnIntoPrivateRoom(live: RoomController, { man, woman }: Guests): Promise<boolean> {
  // Nothing has been left or created yet, so the pages stay as they are.
  if (!live.isRegistered) return false;
  const user = Dadavav.instance.currentLogonUser;
  const { roomId = '', liveId = '', creatorId } = live.roomInfo;
  await live.leaveSoon();
  const create = () => roomAction.doCreate('', 'PRIVATE', false, creatorId, 2);
  // The new room and the old one's figures are requested side by side, and both answers are
  // awaited before the page opens.
  const [answer, ended] = await Promise.all([repeated(create), roomAction.doLiveData(roomId, liveId)]);
  const room = RoomController.createRoomWithResponse(madeBy(answer) ?? answer, SOURCE);
  if (!room || !user) {
    showToastWidget(`转成专属直播间失败，${answer.errorMsg ?? ''}`);
    closeRoomPages();
    return false;
  }
  // Registered under its id before the page for it opens.
  registry.put(room, room.roomInfo.roomId);
  const summary = ended.read((data) => HostLiveSummaryModel.fromJson(data));
  // The guests and the summary are added only if present, so the page gets no keys with empty
  // values.
  const args = {
    room_info: room.roomInfo,
    room_user: { user, role: 'host' as const },
    jump_source: SOURCE,
    convert_private: true,
    ...(man && { convert_private_male_guest: man }),
    ...(woman && { convert_private_female_guest: woman }),
    ...(summary && { host_live_summary_model: summary }),
  };
  // Not awaited, so the caller can go on to its statistics while the page is open.
  void endWithPage(room, openRoomPage(args));
  return true;
}

/** Takes a guest from the live room to the host's private one. */
export async function followIntoPrivateRoom(live: RoomController, next: RoomInfo) {
  await live.leaveSoon();
  const isIn = await jumpToRoom(next, 'convert_private', { convertPrivate: true });
  // Checked after the jump, since the guest may have entered another room while it ran.
  if (!isIn && !RoomAgent.getLatestRegisterRoom()) closeRoomPages();
}
