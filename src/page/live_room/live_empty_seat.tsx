import { useRedraw } from '#/base/controller';
import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import {
  AutoInviteUserJoinRoomBackground,
  AutoInviteUserJoinRoomIndicator,
} from '#/features/invitation/auto_invite/indicators';
import { askForMic } from '#/features/room/mic/ask_for_mic';
import type { RoomController } from '#/features/room/room_controller';
import { type EmptySeatProps, EmptySeatView, SeatOfferBox } from '#/features/room/seats/empty_seat';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomScene } from '#/model/room_scene';

/** The host invites somebody to it, who may sit here can come, and the others see for whom it is. */
export function LiveEmptySeat({ room, design }: EmptySeatProps) {
  useRedraw(room);
  useRedraw(room.onLiveUsersController);
  const { gender } = design;
  const isHost = room.role === 'host';
  const isQuick = gender === Gender.male && !!room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser;
  const isFor = room.actionAgent.isLetIn && Dadavav.instance.currentLogonUser?.gender === gender;
  const canAsk = isFor && !isWaiting(room) && !room.mic.joinLiveToGuestInProgress;
  const ask = canAsk ? () => askForMic.run(room) : undefined;
  const tap = isHost ? () => showHostInviteSheet(room, gender) : ask;
  const offer = isHost ? (
    <>
      <SeatOfferBox text="邀请上麦" />
      {room.actionAgent.isSendInvitation && <AutoInviteUserJoinRoomIndicator isQuick={isQuick} />}
    </>
  ) : (
    isFor && <ApplyBox room={room} gender={gender} />
  );
  return (
    <EmptySeatView design={design} isDark={room.roomScene === RoomScene.birthday} onPress={tap} offer={offer}>
      {isHost && isQuick && <AutoInviteUserJoinRoomBackground />}
    </EmptySeatView>
  );
}

const isWaiting = (room: RoomController) =>
  !!room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();

function ApplyBox({ room, gender }: { room: RoomController; gender: Gender }) {
  if (room.mic.joinLiveToGuestInProgress) return <SeatOfferBox text="正在上麦" />;
  if (isWaiting(room)) return <SeatOfferBox text={`等待${room.roomInfo.hostTitle}同意`} />;
  const how = { icon: 'images/live_room_apply_mic.png', act: askForMic, to: room };
  if (gender === Gender.female) return <SeatOfferBox {...how} text="免费相亲" />;
  return <SeatOfferBox {...how} text="申请上麦" price={priceFor(room)} />;
}

/** What a man pays for the mic, or with what. */
function priceFor({ membership, roomInfo: { linkCard = 0, linkMoney = 0 } }: RoomController): string {
  if (membership.paysMic) return '免费上麦';
  if (linkCard > 0) return `×${linkCard}上麦卡`;
  return linkMoney > 0 ? `×${linkMoney}钻石` : '免费上麦';
}
