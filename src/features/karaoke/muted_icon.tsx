/*
 * Puts a switch for the user's own microphone into the bottom bar of a chat room. It watches the
 * people on the mic, so it comes and goes with the user's own seat there, and a press runs the
 * `muting` act of the slots.
 */
import { useRedraw } from '#/base/controller';
import { colors } from '#/base/theme';
import { BAR_BUTTON, BarPlace } from '#/features/room/bar_button';
import { DeviceSwitch } from '#/features/room/device_switch';
import type { FeatureViews } from '#/features/room/feature_views';
import { type ChatViewProps, inChatRoom } from './in_karaoke';

/** The user's own microphone, while on the mic. */
function MutedIcon({ chat: { room, slots } }: ChatViewProps) {
  useRedraw(room.onLiveUsersController);
  const own = room.onLiveUsersController.getSelfOnLiveUser();
  if (!own) return null;
  return (
    <BarPlace>
      <DeviceSwitch
        device="microphone"
        isOn={!own.muted}
        size={BAR_BUTTON}
        ground={colors.glass}
        act={slots.muting}
        aria-label={own.muted ? '打开麦克风' : '关闭麦克风'}
        hitSlop={6}
        onPress={() => void slots.muting.run()}
      />
    </BarPlace>
  );
}

/**
 * `satisfies` checks the shape without widening the type.
 */
export const microphoneViews = { bottomBar: inChatRoom(MutedIcon), barOrder: 4 } satisfies FeatureViews;
