import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomRecovery } from './recovery';

/** The way to the mic. */
export abstract class RoomJoining extends RoomRecovery {
  /** Somebody's stream has come: he is seated and played. `addByZegoCustomMsg`: the server has told it. */
  async handleUserJoinLive(user: LiveRoomOnLiveUser, _addByZegoCustomMsg = false) {
    this.onLiveUsersController.handleUserJoinLive(user);
    await this.stepQueue.add(() => this.streamAgent.startPlayOnLiveUserStream(user));
  }
}
