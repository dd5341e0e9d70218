import { RoomFeature } from '#/features/room/room_feature';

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
    const seated = new Map((chatRoom?.slots.slotUsers ?? []).map((user) => [user.id, user]));
    const singer = seated.get(this.singUid);
    return {
      singOnlineUsers: singer ? [singer] : [],
      onLiveAndSlotUsers: [...seated.values()].filter((user) => user !== singer),
      shownOnlineUsers: onlineUsersController.onlineUsers.filter(({ id }) => !seated.has(id)),
    };
  }
}
