import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { getTrimText } from '#/utils/common_util';
import { setRoomNoticeById } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';

// Each returns whether the server has accepted the text, and tells the user if not.

/** The notice of a room whose host has written none. */
export const greetingOf = ({ roomInfo }: RoomController) =>
  `欢迎来到 ${roomInfo.creator?.nick ?? ''} 的同城暖柚相亲交友直播间。`;
export const auctionTitleOf = ({ roomInfo }: RoomController) => `${roomInfo.creator?.nick ?? ''}的心愿大厅`;

/** Tells the others in the room, too. */
export async function saveNotice(room: RoomController, written: string): Promise<boolean> {
  const notice = written.trim();
  if (!notice) return complain('请输入公告内容');
  if (room.kind.hasAuction) return saveAuctionNotice(room, auctionTitleOf(room), notice, '更新成功');
  const { roomId = '', liveId = '' } = room.roomInfo;
  const answer = await roomAction.doEditRoomInfo(roomId, liveId, { notice: getTrimText(notice) });
  if (!isDone(answer, '更新成功')) return false;
  room.record.handleRoomInfoChanged({ notice });
  await room.sending.sendLiveRoomInfoChangeCtrlMsg({ notice });
  setRoomNoticeById(Dadavav.instance.currentLogonUser?.id, notice);
  return true;
}

export async function saveAuctionNotice(
  room: RoomController,
  title: string,
  written: string,
  success = '房间公告已更新',
): Promise<boolean> {
  const notice = written.trim();
  if (!notice) return complain('请输入公告内容');
  if (!title.trim()) return complain('请输入公告主题');
  const { roomId = '', liveId = '' } = room.roomInfo;
  const answer = await auctionAction.doSetNotice(roomId, getTrimText(title), getTrimText(notice), liveId);
  if (!isDone(answer, success)) return false;
  if (room.auction) Object.assign(room.auction.auctionModel, { notice, noticeTitle: title.trim() });
  room.record.handleRoomInfoChanged({ notice });
  return true;
}

export async function saveRoomName(room: RoomController, written: string): Promise<boolean> {
  const roomName = written.trim();
  if (!roomName) return complain('给房间起个名字吧');
  const { roomId = '', liveId = '' } = room.roomInfo;
  if (!isDone(await roomAction.doEditRoomInfo(roomId, liveId, { roomName: getTrimText(roomName) }), '已编辑'))
    return false;
  room.record.handleRoomInfoChanged({ roomName });
  return true;
}

function complain(why: string) {
  showToastWidget(why);
  return false;
}

function isDone(answer: { errorCode: number; errorMsg?: string }, success: string): boolean {
  if (answer.errorCode === 0) showToastWidget(success);
  else toastFailure(answer);
  return answer.errorCode === 0;
}
