import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { LiveInfoModel } from '#/model/live_info';
import { RoomInfo } from '#/model/room';

/** Where somebody was on the mic when his app has gone, if that room is still there. */
export async function findUnfinished({ roomId, liveId }: LiveInfoModel): Promise<RoomInfo | undefined> {
  if (!roomId?.trim() || !liveId?.trim()) return;
  return (await roomAction.doGetRoomBasicInfo(roomId, liveId)).read((data) => RoomInfo.fromJson(data));
}

/** Asks whether he goes on there. */
export const askToGoOn = ({ kind }: RoomInfo, yes: string, no: string) =>
  showConfirmDialog({
    content: `检测到你有一场${kind.title}正在进行中，是否继续？`,
    confirmText: yes,
    cancelText: no,
  });
