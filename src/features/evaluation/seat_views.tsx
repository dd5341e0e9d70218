/*
 * Adds two overlays to a room for rating the host: a small button on the seat at position 0 and a
 * tip that points to it. Both redraw with the room and pass the same check, so the tip doesn't
 * appear for a user who is denied the button. A tap on the button opens the rating popup. When the
 * tip ends, its callback updates both the stored preference and the room's evaluation state.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { trackActiveEvaluationClick } from '#/control/track/track_personal';
import type { FeatureViews, RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { setShowEvaluationTips } from '#/utils/prefs/live_room';
import { showEvaluation } from './evaluation_popup';

/** In private rooms only men, who pay for them, have the button. */
const isOffered = ({ isOwner, kind, evaluation }: RoomController) =>
  !isOwner &&
  evaluation.hasEvaluationAuthority() &&
  (!kind.isPrivate || Dadavav.instance.currentLogonUser?.gender === Gender.male);

/** Lets a guest on the mic rate the host. */
function EvaluationBtn({ room, seat }: SeatViewProps) {
  useRedraw(room);
  // The hook has to run before this return, because React needs the same hooks on each render.
  if (seat.position !== 0 || !isOffered(room)) return null;
  const open = () => {
    // The duration is read at the tap and not at the render, so the popup gets the value of that
    // moment.
    showEvaluation(room.roomInfo, room.publishing.getSelfJoinLiveDuration());
    trackActiveEvaluationClick();
  };
  return (
    <Layer top={43} right={5}>
      <Tap sinks role="button" onPress={open} style={s.button}>
        <Txt size={10} weight={600} color={colors.white}>
          评价
        </Txt>
      </Tap>
    </Layer>
  );
}

/** Points to the button once, from beside the host's window. */
function EvaluationTip({ room }: RoomViewProps) {
  useRedraw(room);
  if (!room.evaluation.showEvaluationTips || !isOffered(room)) return null;
  const end = () => {
    // The first call goes to the stored preferences, the second to this room's controller, which
    // holds the flag tested above.
    setShowEvaluationTips();
    room.evaluation.handleChangeShowEvaluationTipsStatus();
  };
  return (
    <View style={s.tip}>
      <TipsWithAnimationWidget
        text={`对${room.roomInfo.hostTitle}评价一下吧`}
        triangleDirection="left"
        fontSize={12}
        displayTime={3000}
        callback={end}
      />
    </View>
  );
}

export const evaluationViews = { seat: EvaluationBtn, stage: EvaluationTip } satisfies FeatureViews;

const s = sheet({
  button: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  tip: { position: 'absolute', left: 188, top: 38, pointerEvents: 'none' },
});
