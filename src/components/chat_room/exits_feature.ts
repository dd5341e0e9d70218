import { emiter } from '#/base/events';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { Act } from '#/control/act';
import { RoomFeature } from '#/control/room/room_feature';
import { askedBy } from '#/utils/dialog_util';

/** The way out of a chat room. It stays open, also without its owner. */
export class ChatRoomExits extends RoomFeature {
  readonly leaving = this.own(new Act(() => this.#askToLeave()));

  async #askToLeave() {
    const buttonList = [{ title: '取消' }, { title: '确定' }];
    const content = '确定要退出当前房间么？';
    const answer = await askedBy(this, () => showPopAlter({ title: '退出房间', content, buttonList }));
    if (answer === '确定' && this.room.isRegistered) await this.leave();
  }

  async leave() {
    const { exits, isOwner } = this.room;
    await exits.handleGuestLeaveRoom(); // whoever is no guest only leaves
    if (isOwner) emiter.emit('live_dating.refresh_data');
  }
}
