import { maidianApi } from '#/api/maidian';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { lookOf } from '#/components/kind_looks';
import type { RoomInfo } from '#/model/room';
import { HeadTag } from './head_tag';

/** What the host wants everybody in her room to know. */
export const RoomNoticeTag = ({ roomInfo }: { roomInfo: RoomInfo }) => (
  <HeadTag text="公告" icon="room_ic_notice" onPress={() => showNotice(roomInfo)} />
);

function showNotice({ notice, creator, roomType }: RoomInfo) {
  const where = lookOf(roomType).isBrief ? '' : '同城';
  const content = notice || `欢迎来到 ${creator?.nick ?? ''} 的${where}暖柚相亲交友直播间。`;
  void showConfirmDialog({ title: '直播间公告', content, singleButton: true, confirmText: '确认' });
  maidianApi.upload('room_notice_click', 'click');
}
