/*
 * Gives a chat room two ways into the queue for the mic: a tile that opens the sheet with the
 * queue, and cards of new applicants for managers. Both draw on the same queue of the room.
 * Approval on a card skips the sheet and goes straight to the chat's slots.
 */
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { ApplicationAnimationWidget } from '#/features/room/mic/application_card';
import { WaitingFaces } from '#/features/room/mic/waiting_faces';
import type { UserInfo } from '#/model/user';
import type { ChatViewProps } from './in_karaoke';
import { handleClickManagementBtn } from './mic_sheet';

/** Shows how many wait for the mic, and opens the queue. */
export function FreeMic({ chat }: ChatViewProps) {
  const { newRequestJoinLiveUsersController: queue } = chat.room;
  // Faces and number come from the queue, so the queue is watched here and not the chat.
  useRedraw(queue);
  return (
    <Tap sinks guard role="button" onPress={() => void handleClickManagementBtn(chat)} style={s.entry}>
      {queue.requestUsers.length ? (
        <WaitingFaces users={queue.requestUsers} />
      ) : (
        <Img src="images/chat_request_btn.png" width={30} height={30} style={s.clear} />
      )}
      <Txt size={12} weight={600} color={colors.white}>
        免费上麦
      </Txt>
      <Txt size={10} color={colors.pale} lines={1}>
        {`排队:${queue.count}人`}
      </Txt>
    </Tap>
  );
}

/** New applicants for the mic, as managers see them. */
export function ChatApplications({ chat }: ChatViewProps) {
  // Stands before the early return, as hooks have to run on each render. The redraw also brings
  // the cards up once the user becomes a manager.
  useRedraw(chat);
  if (!chat.currentUserIsManager) return null;
  const letIn = (user: UserInfo) => {
    TrackChatRoom.trackChatRoomManagementAgreeClick();
    // The click is tracked already, whatever comes of it; the widget gets the result.
    return chat.slots.handleAcceptUserJoinLive(user);
  };
  return <ApplicationAnimationWidget applicants={chat.room.newRequestJoinLiveUsersController} letIn={letIn} />;
}

const s = sheet({
  entry: {
    width: 60,
    height: 70,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    backgroundColor: colors.glass,
  },
  clear: { backgroundColor: 'transparent' },
});
