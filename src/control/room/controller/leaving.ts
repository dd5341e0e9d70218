import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomJoining } from './joining';

/** The way off the mic. */
export abstract class RoomLeaving extends RoomJoining {
  /** Somebody's stream is gone: his seat is free. */
  async handleUserOffLive(user: LiveRoomOnLiveUser) {
    await this.stepQueue.add(() => this.streamAgent.stopPlayOnLiveUserStream(user));
    this.onLiveUsersController.handleUserOffLive(user);
  }
}
