import { RoomFeature } from '#/features/room/room_feature';
import type { UserInfo } from '#/model/user';

/** Everybody in a chat room, each listed once: the singer, the others with a slot, and the listeners. */
export class ChatRoomSlotAndOnlineController extends RoomFeature {
  /** 0 while nobody sings. */
  singUid = 0;

  updateSongUser(uid: number) {
    this.singUid = uid;
    this.update();
  }

  get people() {
    const { onlineUsersController, chatRoom } = this.room;
    return placeUsers(chatRoom?.slots.slotUsers ?? [], onlineUsersController.onlineUsers, this.singUid);
  }
}

export function placeUsers(seated: readonly UserInfo[], online: readonly UserInfo[], singUid: number) {
  const onSlots = new Map(seated.map((user) => [user.id, user]));
  const singer = onSlots.get(singUid);
  onSlots.delete(singUid);
  return {
    singOnlineUsers: singer ? [singer] : [],
    onLiveAndSlotUsers: [...onSlots.values()],
    shownOnlineUsers: online.filter(({ id }) => id !== singer?.id && !onSlots.has(id)),
  };
}
