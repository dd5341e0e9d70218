import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Act } from '#/control/act';
import { trackRoomAudioClick, trackRoomToolsClick, trackRoomVideoClick } from '#/control/track/track_calls';
import { trackRoomGift } from '#/control/track/track_room';
import { DeviceSwitch } from '#/features/room/device_switch';
import type { RoomOnLiveItemController } from '#/features/room/people/on_live_item';
import type { RoomController } from '#/features/room/room_controller';
import { showRoomTools } from '#/features/room_tools/live_bottom_tools_view';

/** What the two can do in their room. */
export function CompanyRoomBottomBar({ room }: { room: RoomController }) {
  const seat = room.getSelfLiveItemController();
  useRedraw(room.onLiveUsersController);
  if (room.role === 'audience' || !seat) return null;
  return (
    <View style={s.bar}>
      <Round name="工具箱" icon="dots-three-bold" onPress={() => openTools(room)} />
      <Microphone room={room} seat={seat} />
      {room.role === 'guest' && <Camera room={room} seat={seat} />}
      <Round name="送礼" icon="gift-fill" onPress={() => openGifts(room)} />
    </View>
  );
}

function openTools(room: RoomController) {
  trackRoomToolsClick();
  showRoomTools(room);
}

/** Opens the gifts for the other user of the call, who must be there. */
function openGifts(room: RoomController) {
  const { call, gifts, roomInfo } = room;
  const peer = call?.peerSeat?.onLiveUser?.publisher;
  if (peer) gifts.openGiftWall(peer);
  trackRoomGift(roomInfo);
}

const Round = ({ name, icon, onPress }: { name: string; icon: IconName; onPress: () => void }) => (
  <Tap sinks guard="own" role="button" aria-label={name} onPress={onPress} style={s.button}>
    <Icon name={icon} size={24} color={colors.white} />
  </Tap>
);

interface OwnSeat {
  room: RoomController;
  seat: RoomOnLiveItemController;
}

function Microphone({ room, seat }: OwnSeat) {
  useRedraw(seat);
  const isOn = !seat.onLiveUser?.muted;
  const turn = async () => {
    if (await room.muting.mutePublish(isOn)) trackRoomAudioClick(!isOn);
  };
  const isHeard = isOn && !!seat.onLiveUser?.hasSound;
  return (
    <Switch
      device="microphone"
      name={isOn ? '关闭麦克风' : '打开麦克风'}
      isOn={isOn}
      turn={turn}
      movie={isHeard && 'images/company_room_voice_animation.svga'}
    />
  );
}

function Camera({ room, seat }: OwnSeat) {
  useRedraw(seat);
  const isOn = seat.onLiveUser?.cameraStatus === 0;
  const turn = async () => {
    if (await room.publishing.enableCameraStatus(!isOn)) trackRoomVideoClick(!isOn);
  };
  return <Switch device="camera" name={isOn ? '关闭摄像头' : '打开摄像头'} isOn={isOn} turn={turn} />;
}

interface SwitchProps extends Pick<ComponentProps<typeof DeviceSwitch>, 'device' | 'isOn' | 'movie'> {
  name: string;
  turn: () => Promise<void>;
}

function Switch({ name, turn, ...look }: SwitchProps) {
  const act = useModel(() => new Act((change: () => Promise<void>) => change()));
  return <DeviceSwitch {...look} size={48} act={act} aria-label={name} onPress={() => void act.run(turn)} />;
}

const s = sheet({
  bar: { width: 375, flexDirection: 'row', justifyContent: 'space-evenly' },
  button: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
