import { useEffect, useState } from 'react';
import type { AuctionRole } from '#/api/auction_action';
import { showSheet } from '#/base/navigation';
import { BottomPop } from '#/components/dialog/bottom_pop';
import { block, unblock } from '#/components/moderation/block';
import { BAN, itemsOf, SILENCE, useSilence, type Ways } from '#/components/seats/manage_seat';
import { showUserModal } from '#/components/user_card/show_user_modal';
import type { RoomController } from '#/control/room/room_controller';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { AuctionController } from './auction_controller';
import { showInviteOnlineUserWarp } from './invite_sheet';
import { VIP_SEATS } from './parts';
import type { StagePlace } from './seat_taps';

interface ManagementProps {
  room: RoomController;
  auction: AuctionController;
  place: StagePlace;
  user: UserInfo;
}

/** What can be done about whoever sits at a place of the auction's stage. */
export const showManagement = (props: ManagementProps) =>
  void showSheet(<AuctionHostManagementBottomWrap {...props} />, { full: true });

function AuctionHostManagementBottomWrap(props: ManagementProps) {
  const { room, user } = props;
  const isMe = user.id === Dadavav.instance.currentLogonUser?.id;
  const isSilenced = useSilence(room, isMe ? undefined : user);
  const isBlocked = useBlocked(isMe ? undefined : user);
  const ways = isMe ? waysWithOneself(props) : waysWithOther(props, isSilenced, isBlocked);
  return <BottomPop tips="管理" items={itemsOf(ways)} />;
}

/** What the owner can do about the host's seat while it is empty. */
export function showHostSeatManagement(room: RoomController, { auctionModel }: AuctionController) {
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

function waysWithOneself({ room, auction, place, user }: ManagementProps): Ways {
  const onMic = room.checkUserOnLive(user.id);
  const isSilent = onMic?.muted ?? true;
  const voice: Ways = {
    [isSilent ? '开麦' : '闭麦']: () =>
      onMic ? room.muting.mutePublish(!isSilent) : room.auctionMic?.startSelfPublish(),
  };
  if (auction.guestController.checkUserIsCreator(user.id)) return voice;
  const off = leaving({ room, auction, place, user }, true);
  if (auction.checkUserIsHost(user.id)) return { ...off, ...voice };
  const isSeen = onMic?.cameraStatus === 0;
  return {
    ...voice,
    ...off,
    ...(onMic &&
      auction.checkUserIsAuctioneer(user.id) && {
        [isSeen ? '关闭摄像头' : '打开摄像头']: () => room.publishing.enableCameraStatus(!isSeen),
      }),
  };
}

function waysWithOther(props: ManagementProps, isSilenced: boolean, isBlocked: boolean): Ways {
  const { room, auction, place, user } = props;
  const { gifts, moderation, harassmentController: order, muting, roomInfo } = room;
  const social: Ways = {
    送礼: () => gifts.handleOpenGiftWallToSendGiftToUser(user),
    查看资料: () => showUserModal(user, roomInfo),
  };
  const seat = VIP_SEATS.find((vip) => vip === place);
  const me = Dadavav.instance.currentLogonUser?.id;
  if (!auction.checkUserLeads())
    return { ...social, ...(seat && me && { 顶替: () => room.auctionMic?.handleUserJoinLive(me, seat) }) };
  if (auction.guestController.checkUserIsCreator(user.id)) return social;

  const onMic = room.checkUserOnLive(user.id);
  const isSilent = onMic?.muted ?? true;
  const kickOut = async () => {
    if (isFreeToGo(props)) await room.auctionMic?.handleUserOffLive(user.id, place as AuctionRole, false);
    await moderation.kickUserOut(user, BAN);
  };
  return {
    ...social,
    [isSilenced ? '禁言中' : '禁言']: () =>
      isSilenced ? moderation.unForbidUser(user) : moderation.forbidUser(user, SILENCE),
    踢出房间: kickOut,
    [isBlocked ? '解除拉黑' : '拉黑']: () => (isBlocked ? unblock : block)(order, user),
    ...leaving(props, false),
    [isSilent ? '开麦' : '闭麦']: () => onMic && muting.sendMuteLiveCtrlMsg(onMic, !isSilent),
  };
}

/** A bid, and a wish that is on offer, keep their people. */
const isFreeToGo = ({ auction, place }: ManagementProps) =>
  place !== 'rank' && !(place === 'auctioneer' && auction.infoController.gift);

function leaving(props: ManagementProps, isOwn: boolean): Ways {
  const { room, place, user } = props;
  if (!isFreeToGo(props)) return {};
  return { 下麦: () => room.auctionMic?.handleUserOffLive(user.id, place as AuctionRole, isOwn) };
}

function useBlocked(user?: UserInfo): boolean {
  const [isBlocked, setBlocked] = useState(false);
  useEffect(() => {
    if (user) void UserBlackListCacheManager.instance.queryUserBlack(user.id).then(setBlocked);
  }, [user]);
  return isBlocked;
}
