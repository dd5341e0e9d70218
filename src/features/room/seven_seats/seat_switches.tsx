import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomViewProps } from '../feature_views';
import { manageSeat } from '../seats/manage_seat';

/** Everybody on the mic switches his own devices, the host manages the others, and all see who is muted. */
export function SeatSwitches({ room, user }: RoomViewProps & { user: LiveRoomOnLiveUser }) {
  const { publisher, muted, cameraStatus } = user;
  const { muting, publishing, kind, isOwner } = room;
  if (isMe(publisher?.id))
    return (
      <View style={s.column}>
        {kind.hidesFaces && (
          <Switch
            name={cameraStatus === 0 ? '关闭摄像头' : '打开摄像头'}
            icon={cameraStatus === 0 ? 'video-camera-fill' : 'video-camera-slash-fill'}
            onPress={() => void publishing.enableCameraStatus(cameraStatus !== 0)}
          />
        )}
        <Switch
          name={muted ? '开麦' : '闭麦'}
          icon={muted ? 'microphone-slash-fill' : 'microphone-fill'}
          onPress={() => void muting.mutePublish(!muted)}
        />
      </View>
    );
  return (
    <View style={s.column}>
      {isOwner && (
        <Switch name={`管理${publisher?.nick}`} icon="dots-three-bold" onPress={() => manageSeat(room, user)} />
      )}
      {muted && (
        <View role="img" aria-label="已闭麦" style={s.round}>
          <Icon name="microphone-slash-fill" size={14} color={colors.white} />
        </View>
      )}
    </View>
  );
}

const Switch = ({ name, icon, onPress }: { name: string; icon: IconName; onPress: () => void }) => (
  <Tap sinks guard role="button" aria-label={name} hitSlop={SLOP} onPress={onPress} style={s.round}>
    <Icon name={icon} size={15} color={colors.white} />
  </Tap>
);

/** Two of them lie below each other. */
const SLOP = { left: 14, right: 5, top: 5, bottom: 5 };

const s = sheet({
  column: { gap: 10 },
  round: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
