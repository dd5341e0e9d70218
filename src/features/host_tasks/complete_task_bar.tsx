/*
 * Draws a pill from the task held in `hostTasks.done`, and nothing while that task is missing or
 * has no text. `RoomHostTasks.onHostCompleteTask` puts the task there; a press clears it again,
 * tracks the click and follows the task's link.
 */
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackTaskDoneClick } from '#/control/track/track_rewards';
import { followLink } from '#/features/links/follow';
import type { RoomViewProps } from '#/features/room/feature_views';
import { hexToColor } from '#/utils/common_util';

/** Tells the host that a task is completed, and leads to its reward. */
export function HostCompleteTaskWidget({ room }: RoomViewProps) {
  const { hostTasks } = room;
  useRedraw(hostTasks);
  // The gifts need their own subscription: without it the pill would not leave when they open or
  // come back when they close.
  useRedraw(room.gifts);
  if (!hostTasks.done?.text || room.gifts.isOpen) return null; // it would lie on the gifts
  const { text, textColor, msgIcon, msgColor, jumpUri } = hostTasks.done;
  const follow = () => {
    // `jumpUri` was read from the task during the draw, so clearing the task first doesn't lose
    // it.
    hostTasks.dismissDone();
    trackTaskDoneClick(room.roomInfo);
    // A task without a link is still dismissed and tracked.
    if (jumpUri) followLink(jumpUri);
  };
  return (
    <Tap
      sinks
      guard
      role="button"
      hitSlop={6}
      onPress={follow}
      style={[s.pill, { backgroundColor: hexToColor(msgColor) ?? colors.accent }]}
    >
      <Img src={msgIcon} width={20} height={20} placeholder="images/host_complete_task_icon.png" style={s.clear} />
      <Txt size={14} lines={1} color={hexToColor(textColor) ?? colors.white} style={s.words}>
        {text}
      </Txt>
      <Img src="images/host_complete_task_more.png" width={12} height={12} style={s.clear} />
    </Tap>
  );
}

const s = sheet({
  pill: {
    height: 28,
    maxWidth: 280,
    paddingLeft: 8,
    paddingRight: 10,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
  },
  words: { flexShrink: 1 },
  clear: { backgroundColor: 'transparent' },
});
