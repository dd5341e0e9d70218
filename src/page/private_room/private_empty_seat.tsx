import { useRedraw } from '#/base/controller';
import { Layer } from '#/base/views/layer';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import { AutoInviteUserJoinPrivateRoomIndicator } from '#/features/invitation/auto_invite/indicators';
import { type EmptySeatProps, EmptySeatView, SeatOfferBox } from '#/features/room/seats/empty_seat';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Only the host can tap it, to invite a user: guests apply before they enter. */
export function PrivateEmptySeat({ room, design }: EmptySeatProps) {
  useRedraw(room);
  const { gender, width } = design;
  if (room.isOwner)
    return (
      <>
        <EmptySeatView
          design={design}
          isDark
          onPress={() => showHostInviteSheet(room, gender)}
          offer={<SeatOfferBox text="邀请上麦" />}
        />
        {room.autoInvites && (
          <Layer left={0} bottom={0}>
            <AutoInviteUserJoinPrivateRoomIndicator invites={room.autoInvites} gender={gender} width={width} />
          </Layer>
        )}
      </>
    );
  const isForUser = Dadavav.instance.currentLogonUser?.gender === gender;
  return <EmptySeatView design={design} isDark offer={isForUser && <Price room={room} gender={gender} />} />;
}

function Price({ room: { kind, roomInfo }, gender }: Pick<EmptySeatProps, 'room'> & { gender: Gender }) {
  const icon = 'images/live_room_apply_mic.png';
  if (gender === Gender.female) return <SeatOfferBox icon={icon} text="免费相亲" />;
  const { linkCard = 0 } = roomInfo;
  const minute = DorvZTConfigManager.instance.privateRoomJoinLiveConfig.minuteOf(kind);
  return <SeatOfferBox icon={icon} text="申请上麦" price={linkCard > 0 ? `×${linkCard}上麦卡` : `×${minute}钻石`} />;
}
