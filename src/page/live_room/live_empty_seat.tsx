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

/** A tap lets the host invite a user, and viewers of the seat's gender apply. Others read for whom it is. */
export function LiveEmptySeat({ room, design }: EmptySeatProps) {
  useRedraw(room);
  useRedraw(room.onLiveUsersController);
  const { gender } = design;
  const isDark = room.roomScene === RoomScene.birthday;
  if (room.role === 'host') {
    const isQuick = gender === Gender.male && !!room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser;
    const offer = (
      <>
        <SeatOfferBox text="邀请上麦" />
        {room.actionAgent.isSendInvitation && <AutoInviteUserJoinRoomIndicator isQuick={isQuick} />}
      </>
    );
    return (
      <EmptySeatView design={design} isDark={isDark} onPress={() => showHostInviteSheet(room, gender)} offer={offer}>
        {isQuick && <AutoInviteUserJoinRoomBackground />}
      </EmptySeatView>
    );
  }
  // The price is known once the server has let the user in.
  const canApply = room.actionAgent.isLetIn && Dadavav.instance.currentLogonUser?.gender === gender;
  if (!canApply) return <EmptySeatView design={design} isDark={isDark} />;
  const how = { icon: 'images/live_room_apply_mic.png', act: askForMic, to: room };
  const offer =
    gender === Gender.female ? (
      <SeatOfferBox {...how} text="免费相亲" />
    ) : (
      <SeatOfferBox {...how} text="申请上麦" price={priceFor(room)} />
    );
  return <EmptySeatView design={design} isDark={isDark} onPress={() => askForMic.run(room)} offer={offer} />;
}

/** What the mic costs a man, or what pays for it. */
function priceFor({ membership, roomInfo: { linkCard = 0, linkMoney = 0 } }: RoomController): string {
  if (membership.paysMic) return '免费上麦';
  if (linkCard > 0) return `×${linkCard}上麦卡`;
  return linkMoney > 0 ? `×${linkMoney}钻石` : '免费上麦';
}
