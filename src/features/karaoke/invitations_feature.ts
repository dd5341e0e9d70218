import { RoomFeature } from '#/features/room/room_feature';
import type { UserInfo } from '#/model/user';

/** Managers invite listeners to the mic of a chat room. */
export class ChatRoomInvitations extends RoomFeature {
  /** Seats an applicant at once, and invites anybody else. Returns whether an invitation was sent. */
  async sendInviteLiveRequest(user: UserInfo): Promise<boolean> {
    const { newRequestJoinLiveUsersController: applicants, chatRoom, invitations } = this.room;
    if (!applicants.isInJoinRequestQueue(user.id)) return invitations.tellInvited(user.id);
    await chatRoom?.slots.handleAcceptUserJoinLive(user);
    return false;
  }
}
