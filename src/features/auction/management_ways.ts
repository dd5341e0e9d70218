import type { AuctionRole } from '#/api/auction_action';
import { block, unblock } from '#/features/room/moderation/block';
import type { RoomController } from '#/features/room/room_controller';
import { BAN, SILENCE, type Ways } from '#/features/room/seats/manage_seat';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { AuctionController } from './auction_controller';
import { VIP_SEATS } from './parts';
import type { StagePlace } from './seat_taps';

export interface ManagementProps {
  room: RoomController;
  auction: AuctionController;
  place: StagePlace;
  user: UserInfo;
}

interface Measures {
  isSilenced?: boolean;
  isBlocked?: boolean;
}

export const waysWith = (props: ManagementProps, measures: Measures): Ways =>
  isMe(props.user.id) ? waysWithOneself(props) : waysWithOther(props, measures);

function waysWithOneself({ room, auction, place, user }: ManagementProps): Ways {
  const onMic = room.checkUserOnLive(user.id);
  const isSilent = onMic?.muted ?? true;
  const voice: Ways = {
    [isSilent ? '开麦' : '闭麦']: () =>
      onMic ? room.muting.mutePublish(!isSilent) : room.auctionMic?.startSelfPublish({ showRealName: true }),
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

function waysWithOther(props: ManagementProps, { isSilenced, isBlocked }: Measures): Ways {
  const { room, auction, place, user } = props;
  const { gifts, moderation, harassmentController: harassment, muting, roomInfo } = room;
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
  return {
    ...social,
    [isSilenced ? '禁言中' : '禁言']: () =>
      isSilenced ? moderation.unForbidUser(user) : moderation.forbidUser(user, SILENCE),
    踢出房间: () => {
      if (isFreeToGo(props)) void room.auctionMic?.handleUserOffLive(user.id, place as AuctionRole, false);
      void moderation.kickUserOut(user, BAN);
    },
    [isBlocked ? '解除拉黑' : '拉黑']: () => (isBlocked ? unblock : block)(harassment, user),
    ...leaving(props, false),
    [isSilent ? '开麦' : '闭麦']: () => onMic && muting.sendMuteLiveCtrlMsg(onMic, !isSilent),
  };
}

/** Bidders have no seat to leave, and a wish on offer keeps its auctioneer. */
const isFreeToGo = ({ auction, place }: ManagementProps) =>
  place !== 'rank' && !(place === 'auctioneer' && auction.infoController.gift);

function leaving(props: ManagementProps, isOwn: boolean): Ways {
  const { room, place, user } = props;
  if (!isFreeToGo(props)) return {};
  return { 下麦: () => room.auctionMic?.handleUserOffLive(user.id, place as AuctionRole, isOwn) };
}
