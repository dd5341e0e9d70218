import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { showInviteOnlineUserWarp } from '#/features/auction/invite_sheet';
import { VIP_SEATS, type VipSeat } from '#/features/auction/parts';
import { shwoManagementWarp } from '#/features/auction/seat_taps';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';

/** The guests of honour. */
export function AuctionVipWidget({ room, auction }: StageProps) {
  useRedraw(auction.vipController);
  useRedraw(auction.guestController); // the host invites, others apply
  return (
    <View style={s.panel} testID="vip-seats">
      <Img src="images/auction_guest_tips.png" width={18} height={60} style={s.label} />
      {VIP_SEATS.map((seat) => (
        <Seat key={seat} room={room} auction={auction} seat={seat} />
      ))}
    </View>
  );
}

function Seat({ room, auction, seat }: StageProps & { seat: VipSeat }) {
  const { vipController: vips } = auction;
  const user = vips[seat];
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  const leads = auction.checkUserLeads();
  const tap = () => {
    if (user) return shwoManagementWarp(room, seat, user);
    if (vips.seatOf(me)) return showToastWidget('您已经在贵宾席了!');
    if (leads) return showInviteOnlineUserWarp(room, seat);
    void room.auctionMic?.handleUserJoinLive(me, seat);
  };
  return (
    <Tap sinks guard role="button" onPress={tap} style={s.seat}>
      <Img src="images/auction_guest_seat_bg.png" width={96} height={74} style={s.plate} />
      <Face
        room={room}
        user={user}
        size={44}
        empty={<Img src="images/auction_guest_avatar_bg.png" width={44} height={44} />}
      />
      <ActWords act={room.auctionMic?.seating} to={seat}>
        <Txt size={12} color={room.checkUserOnLive(user?.id) ? PRESENT : ABSENT} lines={1} style={s.name}>
          {user ? user.nick : leads ? '邀请上麦' : '申请上麦'}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  panel: { height: STAGE.vips, flexDirection: 'row', justifyContent: 'center', gap: 7 },
  label: { position: 'absolute', left: 0, top: 12 },
  seat: { width: 96, height: 74, paddingTop: 4, alignItems: 'center', gap: 5 },
  plate: { position: 'absolute', top: 0 },
  name: { maxWidth: 86 },
});
