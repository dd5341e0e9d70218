import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { RoomScene } from '#/model/room_scene';
import { type LiveRoomProps, LiveRoomState } from './live_room_state';
import { StreamInfoLayoutWidget } from './seats/seat_frame';
import { TopBar } from './top_bar';

/** A room for three: a matchmaker, a woman and a man on the mic, and everybody who watches them. */
export default function LiveRoom(props: LiveRoomProps) {
  const route = useRoute();
  const page = useModel(() => new LiveRoomState(props, route));
  const { room } = page;
  useBack(() => {
    room.handleUserCloseRoom();
    return true;
  });
  return (
    <View style={s.page}>
      <Background page={page} />
      <View style={s.column}>
        <TopBar room={room} />
        <StreamInfoLayoutWidget room={room} />
      </View>
    </View>
  );
}

function Background({ page: { room } }: { page: LiveRoomState }) {
  useRedraw(room);
  const isBirthday = room.roomScene === RoomScene.birthday;
  return <Img src={`images/${isBirthday ? 'birthday_bg' : 'background'}.png`} style={s.ground} />;
}

const s = sheet({
  page: { flex: 1, backgroundColor: '#2a1a4a', overflow: 'hidden' },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  column: { flex: 1 },
});
