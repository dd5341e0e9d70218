import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { SeatPicture } from '#/components/room/seat_picture';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';
import { WishButtons } from './wish_buttons';

/** Whose wish it is, and what it is. */
export function AuctionInfoWidget({ room, auction }: StageProps) {
  const { infoController: info } = auction;
  useRedraw(info);
  const { auctioneer } = info;
  const seat = room.getOnLiveItemControllerByUserId(auctioneer?.id);
  useRedraw(seat);
  const isSeen = seat?.onLiveUser?.cameraStatus === 0;
  return (
    <View style={s.panel} testID="wish-seat">
      <Gradient direction="down" colors={['rgba(255, 217, 138, 0.9)', 'rgba(255, 79, 139, 0.5)']} style={s.frame}>
        <View style={s.window}>
          {seat && isSeen ? (
            <SeatPicture seat={seat} width={128} height={114} />
          ) : (
            <Face
              room={room}
              user={auctioneer}
              size={72}
              empty={<Icon name="user-fill" size={32} color="rgba(255, 255, 255, 0.4)" />}
            />
          )}
        </View>
      </Gradient>
      <View style={s.name}>
        <Txt size={12} weight={500} color={seat ? PRESENT : ABSENT} lines={1}>
          {auctioneer?.nick ?? '虚位以待'}
        </Txt>
      </View>
      <View style={s.wish}>
        <Txt size={11} color="#ffe3a6">
          {wishOf(auction)}
        </Txt>
      </View>
      <WishButtons room={room} auction={auction} />
    </View>
  );
}

function wishOf({ infoController: info }: StageProps['auction']): string {
  if (info.goods) return `${info.goodsName ?? ''} / ${info.millisToStringShort()}`;
  return info.setting ? '设置中' : '暂未设置';
}

const s = sheet({
  panel: { height: STAGE.wish, alignItems: 'center' },
  frame: { padding: 2, borderRadius: 18 },
  window: {
    width: 128,
    height: 114,
    borderRadius: 16,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#3b1440',
  },
  name: {
    position: 'absolute',
    top: 82,
    maxWidth: 116,
    paddingHorizontal: 8,
    borderRadius: 9,
    backgroundColor: 'rgba(0, 0, 0, 0.4)',
  },
  wish: {
    position: 'absolute',
    top: 6,
    height: 20,
    paddingHorizontal: 10,
    borderRadius: 10,
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
});
