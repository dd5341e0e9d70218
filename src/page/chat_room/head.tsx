import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { RoomViewProps } from '#/components/room/feature_views';
import { HostPill } from '#/components/room_page/host_pill';
import { TrackChatRoom } from '#/control/track/track_chat_room';

/** Whose room it is, what its managers can change, and the way out. */
export function Head({ room }: RoomViewProps) {
  useRedraw(room);
  const { creator, creatorId } = room.roomInfo;
  const leave = () => {
    room.closing.handleUserCloseRoom();
    TrackChatRoom.trackChatRoomCloseBtnClick();
  };
  return (
    <View style={[s.head, { marginTop: screen.top + w(4) }]}>
      <HostPill room={room} title={creator?.nick} about={creatorId} opensWhileAway>
        {null}
      </HostPill>
      <View style={s.gap} />
      <Tap role="button" aria-label="退出房间" hitSlop={5} onPress={leave}>
        <Img src="images/basic_room_close.png" width={36} height={36} style={s.clear} />
      </Tap>
    </View>
  );
}

const s = sheet({
  head: { height: 36, paddingLeft: 8, paddingRight: 8, flexDirection: 'row', alignItems: 'center', gap: 6 },
  gap: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
