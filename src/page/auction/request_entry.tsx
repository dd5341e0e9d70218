import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { handleClickManagementBtn } from '#/features/auction/request_sheet';
import type { RoomViewProps } from '#/features/room/feature_views';
import { ApplicationAnimationWidget } from '#/features/room/mic/application_card';

/** The queue for the wish seat: its length, and the way to it. */
export function RequestEntry({ room }: RoomViewProps) {
  const { newRequestJoinLiveUsersController: queue } = room;
  useRedraw(queue);
  return (
    <Tap sinks guard role="button" onPress={() => handleClickManagementBtn(room)} style={s.entry}>
      <Img src="images/auction_request_btn.png" width={54} height={54} style={s.clear} />
      <Txt size={10} color={colors.white} lines={1} style={s.count}>
        {`排队:${queue.count}人`}
      </Txt>
    </Tap>
  );
}

/** Shows the owner each new applicant for the wish seat. */
export function WishApplications({ room }: RoomViewProps) {
  const { auctionInvitations: invitations, newRequestJoinLiveUsersController: queue } = room;
  if (!room.isOwner || !invitations) return null;
  return <ApplicationAnimationWidget applicants={queue} letIn={(user) => invitations.handleAcceptUserJoinLive(user)} />;
}

const s = sheet({
  entry: { width: 54, height: 54 },
  count: { position: 'absolute', left: 0, right: 0, bottom: 3, textAlign: 'center' },
  clear: { backgroundColor: 'transparent' },
});
