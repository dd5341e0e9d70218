import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { VIP_SEATS, type VipSeat } from '#/components/auction/parts';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';

/** The guests of honour. */
export function AuctionVipWidget({ room, auction }: StageProps) {
  useRedraw(auction.vipController);
  return (
    <View style={s.panel} testID="vip-seats">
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
  const take = () => {
    if (vips.seatOf(me)) return showToastWidget('您已经在贵宾席了!');
    void room.auctionMic?.handleUserJoinLive(me, seat);
  };
  const isOpen = !user && !auction.checkUserLeads();
  return (
    <Tap sinks guard role="button" disabled={!isOpen} onPress={take} style={s.seat}>
      <Face room={room} user={user} size={46} empty={<Icon name="plus-bold" size={18} color={ABSENT} />} />
      <ActWords act={room.auctionMic?.seating} to={seat}>
        <Txt size={11} color={room.checkUserOnLive(user?.id) ? PRESENT : ABSENT} lines={1} style={s.name}>
          {user?.nick ?? (isOpen ? '申请上麦' : '邀请上麦')}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  panel: { height: STAGE.vips, paddingTop: 10, flexDirection: 'row', justifyContent: 'center', gap: 30 },
  seat: { width: 76, alignItems: 'center', gap: 4 },
  name: { maxWidth: 76 },
});
