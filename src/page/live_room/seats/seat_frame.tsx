import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { VideoWindow } from '#/base/views/video_window';
import type { RoomOnLiveItemController } from '#/control/room/people/on_live_item';
import type { RoomController } from '#/control/room/room_controller';

/** The three windows of a live room: the host above the man, the woman beside them. */
export function StreamInfoLayoutWidget({ room }: { room: RoomController }) {
  const [host, female, male] = room.onLiveUsersController.onLiveItems;
  if (!host || !female || !male) return null;
  return (
    <View style={s.frame}>
      <View style={s.column}>
        <Seat seat={host} width={176} height={176} />
        <Seat seat={male} width={176} height={176} />
      </View>
      <Seat seat={female} width={184} height={357} />
    </View>
  );
}

function Seat({ seat, width, height }: { seat: RoomOnLiveItemController; width: number; height: number }) {
  useRedraw(seat);
  return (
    <View style={s.seat} testID={`seat-${seat.position}`}>
      <VideoWindow id={seat.textureId} width={width} height={height} />
      {!seat.streamTextureCanPaint && (
        <Img src={seat.shownUser?.publisher?.portrait} width={width} height={height} style={s.portrait} />
      )}
    </View>
  );
}

const s = sheet({
  frame: { height: 357, flexDirection: 'row', justifyContent: 'space-evenly' },
  column: { justifyContent: 'space-between' },
  seat: { borderRadius: 10, overflow: 'hidden' },
  portrait: { position: 'absolute', left: 0, top: 0 },
});
