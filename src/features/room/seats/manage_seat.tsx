import { type Route, showSheet } from '#/base/navigation';
import { BottomPop } from '#/components/dialog/bottom_pop';
import { useTold } from '#/control/until_told';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Minutes for which a user can't write, and hours for which a user can't come back. */
export const SILENCE = 10;
export const BAN = 1;

/** Opens what a host can do about a guest on the mic, or what users on the mic can do about themselves. */
export const manageSeat = (room: RoomController, user: LiveRoomOnLiveUser) =>
  void room.onLiveUsersController.askWhileOnLive(user.publisher?.id, () =>
    showSheet(<SeatSheet room={room} user={user} />, { full: true }),
  );

interface SeatProps {
  room: RoomController;
  user: LiveRoomOnLiveUser;
}

function SeatSheet({ room, user }: SeatProps) {
  const isOwn = isMe(user.publisher?.id);
  const isSilenced = useSilence(room, isOwn ? undefined : user.publisher);
  const choices = isOwn ? waysWithOneself({ room, user }) : waysWithGuest({ room, user }, isSilenced);
  return <BottomPop tips={titleOf({ room, user })} items={itemsOf(choices)} />;
}

/** What can be done, by the words for it. */
export type Ways = Record<string, () => unknown>;

/** The sheet closes first. */
export const itemsOf = (ways: Ways) =>
  Object.entries(ways).map(([title, act]) => ({
    title,
    callback: (route: Route) => {
      route.close();
      act();
    },
  }));

const waysWithOneself = ({ room, user: { muted } }: SeatProps): Ways => ({
  [muted ? '开麦' : '闭麦']: () => room.muting.mutePublish(!muted),
});

function waysWithGuest({ room, user }: SeatProps, isSilenced: boolean): Ways {
  const { publisher, muted } = user;
  if (!publisher) return {};
  const { moderation, muting, gifts, kind, roomInfo } = room;
  // A picture has buttons of its own for these.
  const social: Ways = {
    送礼: () => gifts.handleOpenGiftWallToSendGiftToUser(publisher),
    查看资料: () => showUserModal(publisher, roomInfo),
  };
  return {
    ...(!kind.hasPictures && social),
    [muted ? '开麦' : '闭麦']: () => muting.sendMuteLiveCtrlMsg(user, !muted),
    下麦: () => moderation.kickUserOffLive(user),
    [isSilenced ? '禁言中' : '禁言']: () =>
      isSilenced ? moderation.unForbidUser(publisher) : moderation.forbidUser(publisher, SILENCE),
    踢出房间: () => moderation.kickUserOut(publisher, BAN),
  };
}

/** Whether a user can't write in the room at the moment. */
export function useSilence(room: RoomController, user?: UserInfo): boolean {
  const state = useTold(async () => (user ? room.harassmentController.queryUserBanState(user) : null));
  return !!state && state.remaining > 0;
}

function titleOf({ room: { kind, roomInfo }, user: { publisher, pos = 0 } }: SeatProps): string {
  const guests: Record<number, string> = { [Gender.female]: '女嘉宾', [Gender.male]: '男嘉宾' };
  const isHost = publisher?.id === roomInfo.creatorId;
  const seat = isHost ? '房主' : (kind.seating === 'pair' && guests[pos]) || `${pos}号麦`;
  return `${seat} ${publisher?.nick}`;
}
