import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { Logger } from '#/base/logger';
import { showSheet } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { placeOf } from '#/control/track/track_room';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { UserInfo } from '#/model/user';
import { PersonRow } from './person_row';
import type { RoomController } from './room_controller';

export const showOnlineUsers = (room: RoomController) => showSheet(<HostsOnlineUsers room={room} />);

/** The audience of a room. Its host can invite them to the mic. */
function HostsOnlineUsers({ room }: { room: RoomController }) {
  const invite = (user: UserInfo) => {
    maidianApi.upload('invite_click_send', 'click', { ...placeOf(room.roomInfo), position: 'room' });
    return room.invitations.sendInviteLiveRequestCtrlMsg(user);
  };
  const mayInvite = () => room.isOwner && !room.kind.hasAuction; // auctions invite to a certain seat
  return <OnlineUserListWidget room={room} mayInvite={mayInvite} invite={invite} />;
}

interface OnlineUsersProps {
  room: RoomController;
  /** By default, everybody is. */
  isShown?: (user: UserInfo) => boolean;
  mayInvite: (user: UserInfo) => boolean;
  /** Whether the user has the seat to which they could be invited; by default, any seat. */
  hasSeat?: (user: UserInfo) => boolean;
  /** Resolves to true once the invitation was sent. */
  invite: (user: UserInfo) => Promise<boolean>;
}

export function OnlineUserListWidget({
  room,
  isShown = () => true,
  mayInvite,
  hasSeat = ({ id }) => !!room.checkUserOnLive(id),
  invite,
}: OnlineUsersProps) {
  useRedraw(room.onlineUsersController);
  useRedraw(room.onLiveUsersController);
  const [invited, setInvited] = useState<ReadonlySet<number>>(new Set());

  const inviteOnce = async (user: UserInfo) => {
    if (invited.has(user.id)) return Logger.info(`has invited user ${user.nick} in room list`);
    setInvited((others) => new Set(others).add(user.id));
    if (await invite(user)) return;
    setInvited((others) => new Set([...others].filter((id) => id !== user.id))); // nothing was sent
  };

  return (
    <Panel style={s.panel}>
      <SheetHead title="在线用户" />
      <PagedList
        data={room.onlineUsersController.onlineUsers.filter(isShown)}
        empty={<NoData picture="images/auction_request_place_hold.png" text="房间暂无在线用户" top={60} />}
        row={(user) => (
          <PersonRow user={user} onPress={() => showUserModal(user, room.roomInfo)}>
            {mayInvite(user) && (
              <Invitation isOnMic={hasSeat(user)} isInvited={invited.has(user.id)} onPress={() => inviteOnce(user)} />
            )}
          </PersonRow>
        )}
        footer={<View style={s.end} />}
        style={s.list}
      />
    </Panel>
  );
}

interface InvitationProps {
  isOnMic: boolean;
  isInvited: boolean;
  onPress: () => void;
}

function Invitation({ isOnMic, isInvited, onPress }: InvitationProps) {
  const isDone = isOnMic || isInvited;
  return (
    <Tap sinks role="button" disabled={isOnMic} onPress={onPress} style={[s.button, isDone && s.done]}>
      <Txt size={12} weight={500} color={isDone ? colors.faint : colors.accent}>
        {isOnMic ? '已上麦' : isInvited ? '已邀请' : '邀请'}
      </Txt>
    </Tap>
  );
}

const s = {
  ...sheet({
    end: { height: 12 },
    list: { flex: 1 },
    button: {
      width: 64,
      height: 30,
      borderRadius: 15,
      borderWidth: 1,
      borderColor: colors.accent,
      alignItems: 'center',
      justifyContent: 'center',
    },
    done: { borderColor: colors.off },
  }),
  panel: { height: (screen.height * 9) / 16 },
};
