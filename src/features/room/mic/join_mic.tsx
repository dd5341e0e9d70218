import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { trackSongNewshangmai, trackSongNewshangmaibaoguang } from '#/control/track/track_song';
import { Dadavav } from '#/model/dadavav';
import { askedBy } from '#/utils/dialog_util';
import type { RoomController } from '../room_controller';
import { askForMic } from './ask_for_mic';
import { showBottomPopOnLive } from './bottom_pop_on_live';
import { getCostText, getJoinLiveBtnText } from './join_live_texts';
import { type LiveRoomOnLiveWidgetSize, MicChip } from './mic_chip';

interface MicProps {
  room: RoomController;
  size?: LiveRoomOnLiveWidgetSize;
}

/** The user's way to the mic of somebody else's room: he asks for it, waits, and is there. */
export function JoinMic({ room, size }: MicProps) {
  useRedraw(room);
  useRedraw(room.requestJoinLiveUsersController);
  if (room.role === 'guest') return <LiveRoomOnLiveStatusWidget room={room} size={size} />;
  const isOnHisWay = room.kind.isPrivate && !Dadavav.instance.isAdminUser(); // nobody is there for anything else
  if (isOnHisWay || room.mic.joinLiveToGuestInProgress)
    return <MicChip size={size} text="正在上麦" shortText="上麦中" />;
  const isWaiting = room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();
  if (isWaiting) return <LiveRoomWaitingJoinLiveResponseWidget room={room} size={size} />;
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

function LiveRoomWaitingJoinLiveResponseWidget({ room, size }: MicProps) {
  return <MicChip size={size} text="等待同意" shortText="申请中" onPress={() => askToCancel(room)} />;
}

/** Whoever waits for the host can think better of it. */
export async function askToCancel({ requestJoinLiveUsersController: applicants }: RoomController) {
  const question = { title: '不再等待主持人同意？', confirmText: '取消申请', cancelText: '继续等待' };
  const me = Dadavav.instance.currentLogonUser?.id;
  const untilAnswered = (close: () => void) =>
    applicants.registerRequestJoinLiveUsersChangedListener({
      onRequestJoinLiveUserAdd() {},
      onRequestJoinLiveUserRemove: ({ id }) => void (id === me && close()),
    });
  if (await askedBy(applicants, () => showConfirmDialog(question), untilAnswered)) await applicants.cancelRequest();
}

function LiveRoomOnLiveStatusWidget({ room, size }: MicProps) {
  return <MicChip size={size} text="连麦中" smallIcon="lianmai_small" onPress={() => showBottomPopOnLive(room)} />;
}

const s = sheet({
  whole: { alignItems: 'center' },
  cost: { marginTop: 4, textShadowColor: colors.shade, textShadowRadius: 3 },
});
