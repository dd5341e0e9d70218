import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { showHostInviteSheet } from '#/components/host_invite/host_invite_sheet';
import { askForMic } from '#/components/mic/ask_for_mic';
import { askToCancel } from '#/components/mic/join_mic';
import type { RoomViewProps } from '#/components/room/feature_views';
import type { RoomController } from '#/control/room/room_controller';

/** The host invites somebody to it, and whoever watches can come. */
export function EmptySeat({ room }: RoomViewProps) {
  useRedraw(room);
  const { text, act } = waysTo(room);
  return (
    <Tap guard role="button" disabled={!act} onPress={() => void act?.(room)} style={s.seat}>
      <View style={s.round}>
        <Icon name={act ? 'plus-bold' : 'user-fill'} size={18} color={PALE} />
      </View>
      <ActWords act={askForMic} to={room}>
        <Txt size={12} weight={500} color={PALE}>
          {text}
        </Txt>
      </ActWords>
    </Tap>
  );
}

function waysTo(room: RoomController): { text: string; act?: (room: RoomController) => unknown } {
  if (room.isOwner) return { text: '邀请上麦', act: (to) => showHostInviteSheet(to) };
  if (room.role !== 'audience') return { text: '虚位以待' };
  if (room.mic.joinLiveToGuestInProgress) return { text: '正在上麦' };
  if (room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive())
    return { text: '等待同意', act: askToCancel };
  return { text: '申请上麦', act: (to) => askForMic.run(to) };
}

const PALE = 'rgba(255, 255, 255, 0.7)';
const s = sheet({
  seat: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  round: {
    width: 42,
    height: 42,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.12)',
  },
});
