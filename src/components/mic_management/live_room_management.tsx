import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { LiveRoomOnLiveWidgetSize } from '#/components/mic/mic_chip';
import type { RoomController } from '#/control/room/room_controller';
import type { RequestJoinLiveUser } from '#/model/invitation';
import { showMicManagement } from './mic_management_sheet';

interface ManagementProps {
  room: RoomController;
  size?: LiveRoomOnLiveWidgetSize;
}

/** Tells the owner of a room who waits for the mic, and leads to them. Only he gets to see it. */
export function LiveRoomManagement({ room, size = 'normal' }: ManagementProps) {
  const applicants = room.requestJoinLiveUsersController;
  useRedraw(applicants);
  const { requestUsers } = applicants;
  const isSmall = size === 'small';
  const label = requestUsers.length ? `${requestUsers.length}人等待` : '连麦管理';
  return (
    <Tap
      sinks
      role="button"
      aria-label={label}
      onPress={() => showMicManagement(room)}
      style={[s.box, isSmall && s.small]}
    >
      {!isSmall && (requestUsers.length ? <Faces requests={requestUsers} /> : <Img {...ICON} style={s.icon} />)}
      <Txt size={isSmall && !requestUsers.length ? 12 : 10} weight={500} color="rgba(255, 255, 255, 0.9)">
        {label}
      </Txt>
    </Tap>
  );
}

const ICON = { src: 'images/lianmai.png', width: 26, height: 26 };

/** The first of them stands before the others. */
function Faces({ requests }: { requests: readonly RequestJoinLiveUser[] }) {
  const shown = requests.slice(0, 3);
  const [width, size, ring] = [0, [30, 30, 1], [40, 30, 1], [46, 22, 2]][shown.length] as [number, number, number];
  const step = (width - size) / Math.max(1, shown.length - 1);
  return (
    <View style={{ width: w(width), height: w(size) }}>
      {shown
        .map(({ user }, i) => (
          <View key={user.id} style={[s.face, { left: w(step * i), padding: w(ring), borderRadius: w(size / 2) }]}>
            <Img
              src={user.portrait}
              width={size - 2 * ring}
              height={size - 2 * ring}
              radius={size / 2}
              placeholder="images/avatar_default.png"
            />
          </View>
        ))
        .reverse()}
    </View>
  );
}

const s = sheet({
  box: {
    width: 60,
    height: 60,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  small: { width: 70, height: 30, borderRadius: 15 },
  icon: { backgroundColor: 'transparent' },
  face: { position: 'absolute', top: 0, backgroundColor: colors.paper },
});
