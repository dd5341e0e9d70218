import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { changeSound } from '#/components/mic/change_sound';
import { PersonRow } from '#/components/room/person_row';
import { UserLevelTagWidget } from '#/components/tag/user_tags';
import { jumpUtil } from '#/control/jump_util';
import { TrackChatRoom } from '#/control/track/track_chat_room';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { mayDecideAbout } from './authority';
import type { ChatViewProps } from './in_chat_room';

interface RowProps extends ChatViewProps {
  user: UserInfo;
}

const isMe = ({ id }: UserInfo) => id === Dadavav.instance.currentLogonUser?.id;

/** Somebody who waits for the mic. `place`: in the queue, from 1. */
export function ApplicantRow({ chat, user, place }: RowProps & { place: number }) {
  const { currentUserIsManager, slots } = chat;
  const accept = () => {
    void slots.handleAcceptUserJoinLive(user);
    TrackChatRoom.trackChatRoomManagementAgreeClick();
  };
  const before = (
    <>
      {!currentUserIsManager && isMe(user) && <View style={s.own} />}
      <Txt size={16} weight={700} color={colors.soft} style={s.place}>
        {place}
      </Txt>
    </>
  );
  const level = <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={16} />;
  return (
    <Person user={user} before={before} tag={currentUserIsManager ? undefined : level}>
      {currentUserIsManager && (
        <Pill words="同意" about={`同意${user.nick}`} onPress={accept} act={slots.seating} to={user.id} />
      )}
    </Person>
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
    if (!onLiveUser.muted) TrackChatRoom.trackChatRoomManagementMuted(!isMe(user));
    void changeSound.run(room, onLiveUser);
  };
  return (
    <Person user={user}>
      <Pill words="下麦" about={`${user.nick}下麦`} onPress={takeOff} act={slots.freeing} to={user.id} />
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
    </Person>
  );
}

interface PersonProps {
  user: UserInfo;
  before?: ReactNode;
  tag?: ReactNode;
  children: ReactNode;
}

const Person = (props: PersonProps) => (
  <PersonRow {...props} onPress={() => void jumpUtil.jumpToUserDataPage(props.user, { fromPage: 'chat_room' })} />
);

interface PillProps extends Acting {
  words: string;
  /** Names the button where several say the same. */
  about: string;
  onPress: () => unknown;
}

const Pill = ({ words, about, onPress, ...acting }: PillProps) => (
  <Tap sinks role="button" aria-label={about} onPress={onPress} style={s.pill}>
    <ActWords {...acting}>
      <Txt size={13} weight={500} color="#ffffff">
        {words}
      </Txt>
    </ActWords>
  </Tap>
);

const s = sheet({
  own: {
    position: 'absolute',
    left: 0,
    top: 14,
    bottom: 14,
    width: 3,
    borderRadius: 1.5,
    backgroundColor: colors.accent,
  },
  place: { minWidth: 16, textAlign: 'center', fontVariant: ['tabular-nums'] },
  pill: {
    width: 60,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  clear: { backgroundColor: 'transparent' },
});
