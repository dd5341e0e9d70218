import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { LiveInfoModel } from '#/model/live_info';
import { RoomInfo } from '#/model/room';

/** The room where the user was on the mic when the app ended. */
export async function findUnfinished({ roomId, liveId }: LiveInfoModel): Promise<RoomInfo | undefined> {
  if (!roomId?.trim() || !liveId?.trim()) return;
  const answer = await roomAction.doGetRoomBasicInfo(roomId, liveId);
  return answer.read((data) => RoomInfo.fromJson(data));
}

/** Asks whether to go on there. */
export const askToGoOn = ({ kind }: RoomInfo, yes: string, no: string) =>
  showConfirmDialog({
    content: `检测到你有一场${kind.title}正在进行中，是否继续？`,
    confirmText: yes,
    cancelText: no,
  });
