/*
 * Opens the bottom menus for the seats on the auction's stage. For a user, waysWith decides on the
 * ways, given whether that user is silenced or blocked; for the host's empty seat they are put
 * together here from its lock. Both go through itemsOf into the same kind of menu.
 */
import { useModel } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { BottomPop } from '#/components/dialog/bottom_pop';
import { Blocking } from '#/control/user/blocking';
import type { RoomController } from '#/features/room/room_controller';
import { itemsOf, useSilence, type Ways } from '#/features/room/seats/manage_seat';
import { isMe } from '#/model/dadavav';
import type { AuctionController } from './auction_controller';
import { showInviteOnlineUserWarp } from './invite_sheet';
import { type ManagementProps, waysWith } from './management_ways';

/** What the user can do about another user on the auction's stage, or with the own seat there. */
export const showManagement = (props: ManagementProps) =>
  void showSheet(<AuctionHostManagementBottomWrap {...props} />, { full: true });

function AuctionHostManagementBottomWrap(props: ManagementProps) {
  const { room, user } = props;
  const isOwn = isMe(user.id);
  // The hook is called for the own seat too, just without a user, since React needs the same hooks
  // at each drawing.
  const isSilenced = useSilence(room, isOwn ? undefined : user);
  const { isBlack } = useModel(() => new Blocking(user.id));
  return <BottomPop tips="管理" items={itemsOf(waysWith(props, { isSilenced, isBlocked: isBlack }))} />;
}

/** What the owner can do about the host's seat while it is empty. */
export function showHostSeatManagement(room: RoomController, { auctionModel }: AuctionController) {
  // With 1 the menu has 解锁麦序 alone, with 0 it has 锁定麦序 and 邀请嘉宾上麦. An unknown lock gives only
  // 锁定麦序, because inviting asks for exactly 0.
  const lock = auctionModel.lock?.host;
  const { auctionRounds: rounds } = room;
  const ways: Ways = {
    ...(lock === 1
      ? { 解锁麦序: () => rounds?.handleOwnerLockHost('del') }
      : { 锁定麦序: () => rounds?.showLockHostDialog() }),
    ...(lock === 0 && { 邀请嘉宾上麦: () => showInviteOnlineUserWarp(room, 'host') }),
  };
  void showSheet(<BottomPop tips="管理" items={itemsOf(ways)} />, { full: true });
}
