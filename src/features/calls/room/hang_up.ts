import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import {
  trackRoomCompanyCloseClick,
  trackRoomCompanyCloseConfirmCancel,
  trackRoomCompanyCloseConfirmClick,
  trackRoomCompanyCloseConfirmPopup,
} from '#/control/track/track_calls';
import type { RoomController } from '#/features/room/room_controller';

/** The close button of a room for two. */
export async function askToHangUp({ call, closing, role, roomInfo }: RoomController) {
  const isWatching = role === 'audience';
  Logger.info(`about to quit company room id: ${roomInfo.roomId}, live id: ${roomInfo.liveId}`);
  if (!isWatching) {
    trackRoomCompanyCloseClick();
    trackRoomCompanyCloseConfirmPopup();
  }
  const question = isWatching
    ? { title: '确认退出当前通话吗？', confirmText: '退出' }
    : { title: '确认挂断当前通话吗？', confirmText: '挂断' };
  const isSure = await showConfirmDialog({ ...question, cancelText: '取消' });
  if (isSure) await closing.leaving.run(() => call?.hangUp());
  if (isWatching) return;
  if (isSure) trackRoomCompanyCloseConfirmClick();
  else trackRoomCompanyCloseConfirmCancel();
}
