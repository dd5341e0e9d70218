import type { UserInfo } from '#/model/user';
import { RoomState } from './state';

/** The room's record, its scene, and who is there. */
export abstract class RoomInformation extends RoomState {
  addRoomOnlineUser(user: UserInfo, { reAdd = false } = {}) {
    if (reAdd) this.onlineUsersController.handleReAddOnlineUser(user);
    else this.onlineUsersController.addOnlineUser(user);
  }

  removeRoomOnlineUserById(uid: number) {
    this.onlineUsersController.removeOnlineUserById(uid);
  }
}
