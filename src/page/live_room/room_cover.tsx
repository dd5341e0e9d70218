import { StyleSheet, View } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { LiveRoomState } from './live_room_state';

/** Among rooms to swipe through, stands for one that isn't entered yet, or could not be. */
export function RoomCover({ page: { roomInfo, phase, joinFailedMessage } }: { page: LiveRoomState }) {
  const { creator } = roomInfo;
  return (
    <View style={StyleSheet.absoluteFill}>
      <Img src="images/background.png" style={StyleSheet.absoluteFill} />
      <Img src={creator?.portrait} blur={24} style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, s.veil]}>
        <Img src={creator?.portrait} width={88} height={88} radius={44} placeholder="images/avatar_default.png" />
        <Txt size={17} weight={600} color="#ffffff">
          {creator?.nick}
        </Txt>
        {phase === 'failed' && (
          <Txt size={13} color="rgba(255, 255, 255, 0.8)">
            {joinFailedMessage || '加入直播间失败'}
          </Txt>
        )}
      </View>
    </View>
  );
}

const s = sheet({
  veil: { alignItems: 'center', justifyContent: 'center', gap: 12, backgroundColor: 'rgba(20, 8, 30, 0.45)' },
});
