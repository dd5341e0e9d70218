import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';

/** The owner of the room, and who leads the auction. */
export function AuctionGuestWidget({ room, auction }: StageProps) {
  const { guestController: guests } = auction;
  useRedraw(guests);
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  const isFree = !guests.host && auction.checkUserIsHostList(me);
  const takeHostSeat = () => {
    if (auction.auctionModel.lock?.host) return showToastWidget('麦位已锁');
    void room.auctionMic?.handleUserJoinLive(me, 'host');
  };
  return (
    <View style={s.panel} testID="host-seats">
      <Seat room={room} user={guests.creator} title="房主" />
      <Tap sinks guard role="button" aria-label="主持位" disabled={!isFree} onPress={takeHostSeat}>
        <Seat room={room} user={guests.host} title="主持" isRight />
      </Tap>
    </View>
  );
}

interface SeatProps extends Pick<StageProps, 'room'> {
  user?: UserInfo;
  title: string;
  isRight?: boolean;
}

const Seat = ({ room, user, title, isRight }: SeatProps) => (
  <View style={[s.seat, isRight && s.right]}>
    <Face room={room} user={user} size={40} empty={<Icon name="microphone-fill" size={18} color={ABSENT} />} />
    <View style={isRight && s.wordsLeft}>
      <Txt size={12} weight={500} color={room.checkUserOnLive(user?.id) ? PRESENT : ABSENT} lines={1} style={s.name}>
        {user?.nick ?? '虚位以待'}
      </Txt>
      <Txt size={10} color="#ffd98a">
        {title}
      </Txt>
    </View>
  </View>
);

const s = sheet({
  panel: {
    height: STAGE.hosts,
    marginHorizontal: 10,
    paddingHorizontal: 8,
    borderRadius: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: 'rgba(0, 0, 0, 0.24)',
  },
  seat: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  right: { flexDirection: 'row-reverse' },
  wordsLeft: { alignItems: 'flex-end' },
  name: { maxWidth: 96 },
});
