import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { LiveInfoModel } from '#/model/live_info';
import { RoomInfo } from '#/model/room';

/** Where somebody was on the mic when his app has gone. Null if that room isn't there, nothing if the server doesn't tell. */
export async function findUnfinished({ roomId, liveId }: LiveInfoModel): Promise<RoomInfo | null | undefined> {
  if (!roomId?.trim() || !liveId?.trim()) return null;
  const answer = await roomAction.doGetRoomBasicInfo(roomId, liveId);
  return answer.read((data) => RoomInfo.fromJson(data)) ?? (answer.isUnknown ? undefined : null);
}

/** Asks whether he goes on there. */
export const askToGoOn = ({ kind }: RoomInfo, yes: string, no: string) =>
  showConfirmDialog({
    content: `检测到你有一场${kind.title}正在进行中，是否继续？`,
    confirmText: yes,
    cancelText: no,
  });
