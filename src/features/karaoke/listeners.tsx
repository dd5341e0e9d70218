/*
 * Supplies the shared list of online users with a filter, a test for who may be invited and the
 * sending of an invitation. It redraws with the chat, so a change of rank counts while the sheet
 * is open.
 */
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { OnlineUserListWidget } from '#/features/room/online_user_list';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { ChatViewProps } from './in_karaoke';
import type { ChatRoomController } from './karaoke_feature';

/** The users who aren't on the mic. Managers can invite them there. */
export const handleInviteOnlineUser = (chat: ChatRoomController) => showSheet(<Listeners chat={chat} />);

function Listeners({ chat }: ChatViewProps) {
  useRedraw(chat);
  const invite = async (user: UserInfo) => {
    // False if it couldn't be delivered; such an invitation isn't tracked, and the list gets the
    // same answer.
    const isSent = await chat.invitations.sendInviteLiveRequest(user);
    if (isSent) TrackChatRoom.trackChatRoomZaixianyaoqing();
    return isSent;
  };
  const mayInvite = ({ id }: UserInfo) => chat.currentUserIsManager && !isMe(id);
  const listens = ({ id }: UserInfo) => !chat.room.checkUserOnLive(id);
  return <OnlineUserListWidget room={chat.room} isShown={listens} mayInvite={mayInvite} invite={invite} />;
}
