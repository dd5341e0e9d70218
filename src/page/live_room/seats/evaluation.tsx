import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showEvaluation } from '#/components/evaluation/evaluation_popup';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import type { RoomController } from '#/control/room/room_controller';
import { setShowEvaluationTips } from '#/utils/prefs/live_room';

/** Lets a guest say how the host is, while he is on the mic. */
export function EvaluationBtn({ room }: { room: RoomController }) {
  useRedraw(room);
  if (room.isOwner || !room.hasEvaluationAuthority()) return null;
  const open = () => {
    void showEvaluation(room.roomInfo, room.getSelfJoinLiveDuration());
    maidianApi.upload('active_evaluation_click', 'click');
  };
  return (
    <Tap sinks role="button" onPress={open} style={s.button}>
      <Txt size={11} weight={600} color="rgba(255, 255, 255, 0.95)">
        评价
      </Txt>
    </Tap>
  );
}

/** Points to the button, once. */
export function EvaluationTip({ room }: { room: RoomController }) {
  useRedraw(room);
  if (room.isOwner || !room.showEvaluationTips || !room.hasEvaluationAuthority()) return null;
  const end = () => {
    setShowEvaluationTips();
    room.handleChangeShowEvaluationTipsStatus();
  };
  return (
    <View style={s.tip}>
      <TipsWithAnimationWidget
        text="对红娘评价一下吧"
        triangleDirection="up"
        left={55}
        fontSize={13}
        displayTime={3000}
        callback={end}
      />
    </View>
  );
}

const s = sheet({
  button: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  tip: { position: 'absolute', left: 100, top: 78, pointerEvents: 'none' },
});
