import { emiter } from '#/base/events';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { RoomFeature } from '#/features/room/room_feature';
import { askedBy } from '#/utils/dialog_util';

/** The way out of a chat room. It stays open, also without its owner. */
export class ChatRoomExits extends RoomFeature {
  async askToLeave() {
    const question = { title: '退出房间', content: '确定要退出当前房间么？' };
    const isSure = await askedBy(this, () => showConfirmDialog(question));
    if (isSure && this.room.isRegistered) await this.room.closing.leaving.run(() => this.leave());
  }

  async leave() {
    const { exits, isOwner } = this.room;
    await exits.handleGuestLeaveRoom(); // also for those who aren't on the mic
    if (isOwner) emiter.emit('live_dating.refresh_data');
  }
}
