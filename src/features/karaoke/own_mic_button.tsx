import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChatViewProps } from './in_karaoke';
import type { ChatRoomController } from './karaoke_feature';

/** The button that applies for the mic of a chat room, withdraws the application, or leaves the mic. */
export function OwnMicButton({ chat }: ChatViewProps) {
  const { room, slots } = chat;
  const { newRequestJoinLiveUsersController: queue, onLiveUsersController: onMic } = room;
  useRedraw(queue);
  useRedraw(onMic);
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return null;
  const isOnMic = !!room.checkUserOnLive(me.id);
  const isWaiting = queue.isInJoinRequestQueue(me.id);
  const tap = () => {
    if (Dadavav.instance.isAdminUser()) return showToastWidget('督导无法申请上麦');
    if (isOnMic) return slots.handleChatRoomUserOffLiveDialog(me, 'management');
    return (isWaiting ? withdraw : apply).run(chat);
  };
  return (
    <View style={s.area}>
      <TellingFans chat={chat} />
      <JhButton
        text={isOnMic ? '下麦' : isWaiting ? '取消申请' : '申请连麦'}
        kind={isOnMic || isWaiting ? 'quiet' : 'main'}
        {...(isOnMic ? { act: slots.freeing, to: me.id } : { act: isWaiting ? withdraw : apply, to: chat })}
        width={327}
        onPressed={tap}
      />
    </View>
  );
}

const withdraw = new Act(
  async ({ room }: ChatRoomController) => {
    await room.applying.cancelJoinLive();
  },
  { to: (chat) => chat },
);

/** Managers take a free slot at once. A user with a slot who isn't on the mic has refused the microphone before. */
const apply = new Act(
  async ({ room, slots, currentUserIsManager }: ChatRoomController) => {
    const me = Dadavav.instance.currentLogonUser;
    if (!me) return;
    if (slots.checkUserHasSlot(me.id)) await slots.chatStartSelfPublish();
    else if (currentUserIsManager && slots.getNullSlot()) await slots.handleAcceptUserJoinLive(me);
    else await room.applying.addJoinLiveList();
    TrackChatRoom.trackChatRoomApplicationBtnClick();
  },
  { to: (chat) => chat },
);

function TellingFans({ chat: { room } }: ChatViewProps) {
  const isOn = useObs(room.hasSeletPushSwitch);
  return (
    <Tap role="checkbox" aria-checked={isOn} onPress={() => room.applying.handleSwitchPushStatus()} style={s.fans}>
      <View style={[s.ring, isOn && s.chosen]}>{isOn && <View style={s.dot} />}</View>
      <Txt size={12} color={colors.faint}>
        上麦时通知我的粉丝（每日3次机会）
      </Txt>
    </Tap>
  );
}

const s = sheet({
  area: { paddingTop: 4, paddingBottom: 12, alignItems: 'center' },
  fans: { height: 36, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 6 },
  ring: {
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: colors.off,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { borderColor: colors.accent },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.accent },
});
