/*
 * Draws the received invitations as rows, with `InviteRecords` supplying the data and handling
 * taps. What a row looks like depends on whether it was read, whether its room has closed and on
 * the type of room. The model updates the list when one of these marks changes, so the row keeps
 * no state of its own.
 */
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { When } from '#/components/when';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { JoinLiveInvitation } from '#/model/invitation';
import { ageAndHome } from '#/utils/user_texts';
import { getInviteTimeDiff, InviteRecords } from './invite_records';
import { RoomState } from './room_state';

export function InviteRecordWidget() {
  const list = useModel(() => new InviteRecords());
  return (
    <RowsView
      list={list}
      row={(invitation, i) => <Invitation list={list} invitation={invitation} position={i} />}
      onShown={list.shown}
      nobody="暂时没有收到邀请呦"
      picture="images/im_no_group.png"
    />
  );
}

interface InvitationProps {
  list: InviteRecords;
  invitation: JoinLiveInvitation;
  position: number;
}

function Invitation({ list, invitation, position }: InvitationProps) {
  const { inviteTime, isRead, isRoomClosed, liveId, roomType, user } = invitation;
  // Shared by the row and the avatar, so that both count as a tap on the invitation.
  const open = () => void list.open.run(invitation, position);
  // Colours the time alone; a closed room is no news even if its invitation was never read.
  const isNews = !isRead && !isRoomClosed;
  // `When` gets a function and not a finished text, since the age of an invitation changes while
  // the row stands. The words on the right need an open room and a `liveId`: a PRIVATE room then
  // invites to a date, other types to watch, and without either condition nothing is offered.
  return (
    <Tap onPress={open} style={s.row}>
      <UserAvatar user={user} size={56} tagHeight={16} showOnliveText={false} jumpToSpecialFunc={open} />
      <View style={s.about}>
        <Txt size={16} weight={500} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <Txt size={12} color={colors.muted} lines={1}>
          {ageAndHome(user)}
        </Txt>
        <Txt size={12} color={colors.faint} lines={1}>
          <Txt size={12} color={isNews ? colors.accent : colors.faint}>
            <When tell={() => getInviteTimeDiff(inviteTime)} />
          </Txt>
          {roomType === 'ROOMCHAT' ? ' 邀请你去闲聊K歌' : ' 邀请你去相亲'}
        </Txt>
      </View>
      <RoomState words={!isRoomClosed && liveId ? (roomType === 'PRIVATE' ? '去相亲' : '去围观') : undefined} />
    </Tap>
  );
}

const s = sheet({
  row: { height: 92, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 16 },
  about: { flex: 1, gap: 4 },
});
