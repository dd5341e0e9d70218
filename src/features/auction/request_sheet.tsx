import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import type { RoomViewProps } from '#/features/room/feature_views';
import { ApplicantRow } from '#/features/room/mic/applicant_row';
import { OwnPlace } from '#/features/room/mic/own_place';
import { PeopleList } from '#/features/room/mic/people_list';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import type { AuctionInvitations } from './auction_invitations';

/** The queue for the wish seat. The owner and the host accept applicants; all others see their own place. */
export function handleClickManagementBtn(room: RoomController) {
  const { auction, auctionInvitations: invitations } = room;
  const accepts = !!auction?.checkUserLeads();
  if (invitations)
    void showSheet(<AuctionRequestJoinLiveWrap invitations={invitations} accepts={accepts} />, { full: true });
}

interface QueueProps {
  invitations: AuctionInvitations;
  accepts: boolean;
}

function AuctionRequestJoinLiveWrap({ invitations, accepts }: QueueProps) {
  const { newRequestJoinLiveUsersController: queue } = invitations.room;
  useRedraw(queue);
  return (
    <Panel foot={12} style={s.panel}>
      {accepts ? <SheetHead title="连麦申请" /> : <OwnPlace queue={queue} />}
      <PeopleList
        users={queue.requestUsers}
        nobody={queue.isLoaded ? '当前无人等待中呦~' : undefined}
        picture="images/auction_request_place_hold.png"
        row={(user, at) => (
          <ApplicantRow
            user={user}
            place={at + 1}
            fromPage="play_room"
            accept={accepts ? () => void invitations.accepting.run(user) : undefined}
            act={invitations.accepting}
            to={user.id}
          />
        )}
      />
      {!accepts && <OwnRequestButton room={invitations.room} invitations={invitations} />}
    </Panel>
  );
}

/** Asks for the wish seat, or withdraws that. For the auctioneer the button does nothing. */
function OwnRequestButton({
  room,
  invitations: { asking, withdrawing },
}: RoomViewProps & Pick<QueueProps, 'invitations'>) {
  const { auction, newRequestJoinLiveUsersController: queue } = room;
  useRedraw(queue);
  useRedraw(auction?.infoController);
  const me = Dadavav.instance.currentLogonUser?.id;
  const isWaiting = queue.isInJoinRequestQueue(me);
  const isSeated = auction?.checkUserIsAuctioneer(me);
  const act = isWaiting ? withdrawing : asking;
  return (
    <JhButton
      text={isSeated ? '连麦中' : isWaiting ? '取消申请' : '申请连麦'}
      kind={isWaiting ? 'quiet' : 'main'}
      act={act}
      onPressed={isSeated ? undefined : () => void act.run()}
      style={s.button}
    />
  );
}

const s = sheet({
  panel: { height: 440 },
  button: { marginTop: 8, marginHorizontal: 24 },
});
