/*
 * Draws the matchmaker's portrait as a button in the room's bottom bar and registers it as a view
 * of this feature. A tap goes to the room's follows controller, which handles it.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { isOfferedVip } from '#/features/room_tools/conditions';

/** Opens the sheet that sells the membership with the host. */
function PrivateVipLiveRoomBtn({ room }: RoomViewProps) {
  // Subscribes to the room, so that the condition below and the portrait are read again when the
  // room changes. It stays above the early return because hooks must run on each render.
  useRedraw(room);
  if (!isOfferedVip(room)) return null;
  return (
    <Tap
      sinks
      guard
      role="button"
      aria-label="专属会员"
      onPress={room.follows.handlePrivateVipLiveRoomBtnTap}
      style={s.button}
    >
      <Gradient colors={gradients.rose} direction="down" style={s.capsule} />
      <View style={s.portrait}>
        <Img
          src={room.roomInfo.creator?.portrait}
          width={32}
          height={32}
          radius={16}
          placeholder="images/avatar_default.png"
        />
      </View>
      <Img src="images/private_vip_enter_icon.png" width={29} height={29} style={s.badge} />
    </Tap>
  );
}

export const privateVipViews = { bottomBar: PrivateVipLiveRoomBtn, barOrder: -2 } satisfies FeatureViews;

/**
 * The capsule starts at 17, half the height of the 34 high portrait (32 and twice 1 of padding),
 * and ends at 17 + 37 = 54, the bottom of the button.
 */
const s = sheet({
  // Sticks out of the bar at the top: a higher bar would make the page scroll.
  button: { top: -5, width: 34, height: 54, marginLeft: 10 },
  capsule: {
    position: 'absolute',
    left: 1,
    top: 17,
    width: 32,
    height: 37,
    borderBottomLeftRadius: 16,
    borderBottomRightRadius: 16,
  },
  portrait: { padding: 1, borderRadius: 16, backgroundColor: colors.card },
  badge: { position: 'absolute', left: 2.5, bottom: -3, backgroundColor: 'transparent' },
});
