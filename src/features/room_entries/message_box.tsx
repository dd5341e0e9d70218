import { sumOf, useBadges } from '#/components/badge/use_badges';
import type { BadgeType } from '#/control/badge_manager';
import { trackRoomMessagesClick } from '#/control/track/track_room';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';

const ON_ICON: readonly BadgeType[] = [
  'systemMsgUnread',
  'privateMsgUnread',
  'friendApplyUnread',
  'cornerMsgUnread',
  'followMeUnread',
  'match',
];
const ALL: readonly BadgeType[] = [...ON_ICON, 'visitorUnread', 'likedMeUnread', 'companyCallHistoryUnread'];

/** Opens the user's conversations over the room. */
function MessageBoxWidget({ room }: RoomViewProps) {
  const unread = useBadges(ALL, () => void TesMarBadge.updateBadgeCount(sumOf(ON_ICON)));
  const open = async () => {
    trackRoomMessagesClick(room.roomInfo);
    const { showMessageCentre } = await import('#/features/conversations/message_centre');
    void showMessageCentre({ suppressMessagePopTips: true });
  };
  return <BarButton guard="own" name="消息" picture="live_room_emoji_message" count={unread} onPress={open} />;
}

export const messageBoxViews = { bottomBar: MessageBoxWidget, barOrder: 6 } satisfies FeatureViews;
