import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { RoomController } from '../room_controller';
import type { LiveRoomOnLiveWidgetSize } from './mic_chip';
import { showMicManagement } from './mic_management_sheet';
import { WaitingFaces } from './waiting_faces';

interface ManagementProps {
  room: RoomController;
  size?: LiveRoomOnLiveWidgetSize;
}

/** Shows the host how many wait for the mic, and opens their list. */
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
      {!isSmall && (requestUsers.length ? <WaitingFaces users={applicants.users} /> : <Img {...ICON} style={s.icon} />)}
      <Txt size={isSmall && !requestUsers.length ? 12 : 10} weight={500} color={colors.white}>
        {label}
      </Txt>
    </Tap>
  );
}

const ICON = { src: 'images/lianmai.png', width: 26, height: 26 };

const s = sheet({
  box: {
    width: 60,
    height: 60,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.glass,
  },
  small: { width: 70, height: 30, borderRadius: 15 },
  icon: { backgroundColor: 'transparent' },
});
