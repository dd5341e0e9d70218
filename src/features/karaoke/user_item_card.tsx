import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { ActWords } from '#/components/act_words';
import { jumpUtil } from '#/components/open_person';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { ApplicantRow as Applicant, MicPill } from '#/features/room/mic/applicant_row';
import { changeSound } from '#/features/room/mic/change_sound';
import { PersonRow } from '#/features/room/person_row';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { mayDecideAbout } from './authority';
import type { ChatViewProps } from './in_karaoke';

interface RowProps extends ChatViewProps {
  user: UserInfo;
}

/** Somebody who waits for the mic. `place`: in the queue, from 1. */
export function ApplicantRow({ chat, user, place }: RowProps & { place: number }) {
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

/** Somebody on the mic, as its managers see him. */
export function SpeakerRow({ chat, user }: RowProps) {
  const { room, slots } = chat;
  const seat = room.getOnLiveItemControllerByUserId(user.id);
  useRedraw(seat);
  const { onLiveUser } = seat ?? {};
  const takeOff = () => mayDecideAbout(chat, user) && slots.handleChatRoomUserOffLiveDialog(user, 'item');
  const mute = () => {
    if (!onLiveUser || !mayDecideAbout(chat, user)) return;
    if (!onLiveUser.muted) TrackChatRoom.trackChatRoomManagementMuted(!isMe(user.id));
    void changeSound.run(room, onLiveUser);
  };
  return (
    <PersonRow user={user} onPress={() => void jumpUtil.jumpToUserDataPage(user, { fromPage: 'chat_room' })}>
      <MicPill words="下麦" about={`${user.nick}下麦`} onPress={takeOff} act={slots.freeing} to={user.id} />
      {onLiveUser && (
        <Tap
          sinks
          role="switch"
          aria-checked={!onLiveUser.muted}
          aria-label={`${user.nick}的麦克风`}
          hitSlop={8}
          onPress={mute}
        >
          <ActWords act={changeSound} to={user.id} color={colors.accent}>
            <Img
              src={`images/auction_${onLiveUser.muted ? '' : 'not_'}muted.png`}
              width={28}
              height={28}
              style={s.clear}
            />
          </ActWords>
        </Tap>
      )}
    </PersonRow>
  );
}

const s = sheet({ clear: { backgroundColor: 'transparent' } });
