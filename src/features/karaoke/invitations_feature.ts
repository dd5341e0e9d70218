import { RoomFeature } from '#/features/room/room_feature';
import type { UserInfo } from '#/model/user';

/** The managers of a chat room call its listeners to the mic. What they see is the card of every room. */
export class ChatRoomInvitations extends RoomFeature {
  /** Whoever has asked for the mic is seated instead. Gives whether he was invited. */
  async sendInviteLiveRequest(user: UserInfo): Promise<boolean> {
    const { newRequestJoinLiveUsersController: applicants, chatRoom, invitations } = this.room;
    if (!applicants.isInJoinRequestQueue(user.id)) return invitations.tellInvited(user.id);
    await chatRoom?.slots.handleAcceptUserJoinLive(user);
    return false;
  }
}
