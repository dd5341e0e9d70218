import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { DeviceSwitch } from '../device_switch';
import type { RoomViewProps } from '../feature_views';
import { mayKickOut } from '../moderation/keeps_order';
import { manageSeat } from '../seats/manage_seat';

/** Users switch their own devices, the host manages the others, and all see who is muted. */
export function SeatSwitches({ room, user }: RoomViewProps & { user: LiveRoomOnLiveUser }) {
  const { publisher, muted, cameraStatus } = user;
  const { muting, publishing, kind } = room;
  if (isMe(publisher?.id))
    return (
      <View style={s.column}>
        {kind.hidesFaces && (
          <DeviceSwitch
            device="camera"
            isOn={cameraStatus === 0}
            size={28}
            aria-label={cameraStatus === 0 ? '关闭摄像头' : '打开摄像头'}
            hitSlop={SLOP}
            onPress={() => void publishing.enableCameraStatus(cameraStatus !== 0)}
          />
        )}
        <DeviceSwitch
          device="microphone"
          isOn={!muted}
          size={28}
          aria-label={muted ? '开麦' : '闭麦'}
          hitSlop={SLOP}
          onPress={() => void muting.mutePublish(!muted)}
        />
      </View>
    );
  return (
    <View style={s.column}>
      {mayKickOut(room, publisher) && (
        <Tap
          sinks
          guard
          role="button"
          aria-label={`管理${publisher?.nick}`}
          hitSlop={SLOP}
          onPress={() => manageSeat(room, user)}
          style={s.round}
        >
          <Icon name="dots-three-bold" size={14} color={colors.white} />
        </Tap>
      )}
      {muted && (
        <View role="img" aria-label="已闭麦" style={s.round}>
          <Icon name="microphone-slash-fill" size={14} color={colors.white} />
        </View>
      )}
    </View>
  );
}

/** The switches are small: their touch areas reach to the edge of the window, and don't overlap. */
const SLOP = { left: 14, right: 5, top: 10, bottom: 10 };

const s = sheet({
  column: { gap: 20 },
  round: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
