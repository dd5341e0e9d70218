import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { shwoManagementWarp } from '#/features/auction/seat_taps';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';

/** The seats of the room's owner and of the host. */
export function AuctionGuestWidget({ room, auction }: StageProps) {
  useRedraw(auction.guestController);
  return (
    <Gradient direction="down" colors={GROUND} style={s.panel} testID="host-seats">
      <Seat room={room} auction={auction} place="owner" />
      <Seat room={room} auction={auction} place="host" />
    </Gradient>
  );
}

interface SeatProps extends StageProps {
  place: 'owner' | 'host';
}

function Seat({ room, auction, place }: SeatProps) {
  const { guestController: guests, auctionModel } = auction;
  const isHost = place === 'host';
  const user = isHost ? guests.host : guests.creator;
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  const tap = () => {
    if (user || guests.checkUserIsCreator(me)) return shwoManagementWarp(room, place, user);
    if (!auction.checkUserIsHostList(me)) return;
    if (auctionModel.lock?.host) return showToastWidget('麦位已锁');
    void room.auctionMic?.handleUserJoinLive(me, 'host');
  };
  const give = () => {
    if (user?.id === me) shwoManagementWarp(room, place, user);
    else room.gifts.openGiftWall(user);
  };
  return (
    <View style={[s.seat, isHost && s.mirrored]}>
      <Tap sinks guard role="button" aria-label={isHost ? '主持位' : '房主位'} onPress={tap} style={s.picture}>
        <Img src="images/auction_seat_bg.png" width={44} height={44} style={s.ground} />
        <Face room={room} user={user} size={40} empty={<Free auction={auction} />} />
      </Tap>
      <View style={isHost && s.wordsLeft}>
        <View style={[s.line, isHost && s.mirrored]}>
          <Gradient colors={TAG} style={s.tag}>
            <Txt size={10} color={PRESENT}>
              {isHost ? '主持' : '房主'}
            </Txt>
          </Gradient>
          <ActWords act={room.auctionMic?.seating} to={place}>
            <Txt size={12} weight={500} color={user ? PRESENT : ABSENT} lines={1} style={s.name}>
              {user ? user.nick : '虚位以待'}
            </Txt>
          </ActWords>
        </View>
        <Tap sinks guard role="button" hitSlop={6} disabled={!user} onPress={give} style={[s.button, !user && s.idle]}>
          <Txt size={10} weight={600} color={colors.accent}>
            {user?.id === me ? '管理' : '送礼'}
          </Txt>
        </Tap>
      </View>
    </View>
  );
}

/** The mark of an empty seat: locked, free for the owner to fill, or a hint for all others. */
function Free({ auction }: Pick<StageProps, 'auction'>) {
  const me = Dadavav.instance.currentLogonUser?.id;
  const isLocked = auction.auctionModel.lock?.host === 1;
  if (!isLocked && auction.guestController.checkUserIsCreator(me))
    return (
      <Txt size={12} color={ABSENT}>
        邀请
      </Txt>
    );
  const hint = auction.checkUserIsHostList(me) ? 'hint_icon_2' : 'hint_icon';
  return <Img src={`images/auction_guest_${isLocked ? 'lock_icon' : hint}.png`} width={20} height={20} />;
}

const GROUND = [colors.glass, colors.glass];
const TAG = [colors.dim, colors.glass];
const s = sheet({
  panel: {
    height: STAGE.hosts,
    marginHorizontal: 10,
    paddingHorizontal: 5,
    borderRadius: 27,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  seat: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  mirrored: { flexDirection: 'row-reverse' },
  picture: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute' },
  wordsLeft: { alignItems: 'flex-end' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  tag: {
    paddingHorizontal: 4,
    borderRadius: 8,
    borderWidth: 0.5,
    borderColor: colors.dim,
  },
  name: { maxWidth: 84 },
  button: {
    alignSelf: 'flex-start',
    height: 17,
    marginTop: 4,
    paddingHorizontal: 10,
    borderRadius: 9,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  idle: { backgroundColor: colors.dim },
});
