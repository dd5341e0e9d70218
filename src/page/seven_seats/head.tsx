import { HotPushBadge } from '#/features/hot_push/hot_push_badge';
import { FeaturesAt, type RoomViewProps } from '#/features/room/feature_views';
import { HeadLine, SevenHead } from '#/features/room/seven_seats/seven_seats';

export const Head = ({ room }: RoomViewProps) => (
  <SevenHead room={room}>
    <FeaturesAt place="underHost" room={room} />
    <HeadLine>
      <FeaturesAt place="topBar" room={room} />
      <FeaturesAt place="hostCard" room={room} />
      <FeaturesAt place="underAudience" room={room} />
      <HotPushBadge room={room} />
    </HeadLine>
  </SevenHead>
);
