/*
 * Draws the rows for the two lists of the mic sheet, the applicants and the people on the mic. The
 * rows do no work themselves: they start acts of the chat's slots or the shared `changeSound`, and
 * name the user's id along with the act, so that work on one user can be told from work on
 * another.
 */
import { useRedraw } from '#/base/controller';
import { colors } from '#/base/theme';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { DeviceSwitch } from '#/features/room/device_switch';
import { ApplicantRow as Applicant } from '#/features/room/mic/applicant_row';
import { changeSound } from '#/features/room/mic/change_sound';
import { PersonRow } from '#/features/room/person_row';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { mayDecideAbout } from './authority';
import type { ChatViewProps } from './in_karaoke';

interface RowProps extends ChatViewProps {
  user: UserInfo;
}

/** An applicant for the mic. `place`: in the queue, from 1. */
export function ApplicantRow({ chat, user, place }: RowProps & { place: number }) {
  // Everybody who opens the queue sees these rows, so the rank decides here: others than managers
  // pass on no `accept`.
  const { currentUserIsManager, slots } = chat;
  const accept = () => {
    void slots.handleAcceptUserJoinLive(user);
    TrackChatRoom.trackChatRoomManagementAgreeClick();
  };
  return (
    <Applicant
      user={user}
      place={place}
      fromPage="chat_room"
      accept={currentUserIsManager ? accept : undefined}
      act={slots.seating}
      to={user.id}
    />
  );
}

/** The card of a user on the mic, for managers. */
export function SpeakerRow({ chat, user }: RowProps) {
  const { room, slots } = chat;
  // Without a seat there is no `onLiveUser`. The row then keeps its button for leaving the mic but
  // has no microphone switch.
  const seat = room.getOnLiveItemControllerByUserId(user.id);
  useRedraw(seat);
  const { onLiveUser } = seat ?? {};
  // The right is tested at the press and not while drawing, so the answer is the one that holds at
  // that moment. Without it no dialog opens.
  const takeOff = () => mayDecideAbout(chat, user) && slots.handleChatRoomUserOffLiveDialog(user, 'item');
  const mute = () => {
    if (!onLiveUser || !mayDecideAbout(chat, user)) return;
    // Only muting is tracked, with true if it is somebody else's microphone. This comes before
    // `changeSound`, since `muted` has to be the state before the change.
    if (!onLiveUser.muted) TrackChatRoom.trackChatRoomManagementMuted(!isMe(user.id));
    void changeSound.run(room, onLiveUser);
  };
  return (
    <PersonRow user={user} onPress={() => void jumpUtil.jumpToUserDataPage(user, { fromPage: 'chat_room' })}>
      <JhButton
        text="下麦"
        aria-label={`${user.nick}下麦`}
        kind="destructive"
        size="small"
        width={64}
        act={slots.freeing}
        to={user.id}
        onPressed={takeOff}
      />
      {onLiveUser && (
        <DeviceSwitch
          device="microphone"
          isOn={!onLiveUser.muted}
          size={30}
          ground={colors.dusk}
          act={changeSound}
          to={user.id}
          role="switch"
          aria-checked={!onLiveUser.muted}
          aria-label={`${user.nick}的麦克风`}
          hitSlop={6}
          onPress={mute}
        />
      )}
    </PersonRow>
  );
}
