import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { trackSongNewshangmai, trackSongNewshangmaibaoguang } from '#/control/track/track_song';
import { Dadavav } from '#/model/dadavav';
import type { RoomController } from '../room_controller';
import { askForMic } from './ask_for_mic';
import { showBottomPopOnLive } from './bottom_pop_on_live';
import { getCostText, getJoinLiveBtnText } from './join_live_texts';
import { type LiveRoomOnLiveWidgetSize, MicChip } from './mic_chip';

interface MicProps {
  room: RoomController;
  size?: LiveRoomOnLiveWidgetSize;
}

/** Where the user stands with the mic of another user's room: can apply, waits for the host, or is there. */
export function JoinMic({ room, size }: MicProps) {
  useRedraw(room);
  useRedraw(room.requestJoinLiveUsersController);
  if (room.role === 'guest') return <LiveRoomOnLiveStatusWidget room={room} size={size} />;
  const isOnTheWay = room.kind.isPrivate && !Dadavav.instance.isAdminUser(); // guests enter private rooms for the mic
  if (isOnTheWay || room.mic.joinLiveToGuestInProgress)
    return <MicChip size={size} text="正在上麦" shortText="上麦中" />;
  const isWaiting = room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();
  if (isWaiting) return <MicChip size={size} text="等待同意" shortText="申请中" />;
  return room.actionAgent.isLetIn && <LiveRoomRequestJoinLiveWidget room={room} size={size} />;
}

function LiveRoomRequestJoinLiveWidget({ room, size }: MicProps) {
  useRedraw(room);
  const ask = () => void askForMic.run(room);
  const isSmall = size === 'small';
  const cost = isSmall ? '' : getCostText(room);
  useEffect(() => {
    if (isSmall) trackSongNewshangmaibaoguang();
  }, [isSmall]);
  const tap = () => {
    ask();
    if (isSmall) trackSongNewshangmai();
  };
  return (
    <View style={s.whole}>
      <MicChip
        isMain
        size={size}
        text={getJoinLiveBtnText(room)}
        shortText="连麦"
        onPress={tap}
        act={askForMic}
        to={room}
      />
      {!!cost && (
        <Txt size={10} color={colors.white} lines={1} style={s.cost}>
          {cost}
        </Txt>
      )}
    </View>
  );
}

function LiveRoomOnLiveStatusWidget({ room, size }: MicProps) {
  return <MicChip size={size} text="连麦中" smallIcon="lianmai_small" onPress={() => showBottomPopOnLive(room)} />;
}

const s = sheet({
  whole: { alignItems: 'center' },
  cost: { marginTop: 4, textShadowColor: colors.shade, textShadowRadius: 3 },
});
