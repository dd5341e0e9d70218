import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { settings } from '#/config/settings';
import { HotPushBadge } from '#/features/hot_push/hot_push_badge';
import type { RoomViewProps } from '#/features/room/feature_views';
import { HeadTag } from '#/features/room/head_tag';
import { RoomNoticeTag } from '#/features/room/notice_tag';
import { HeadLine, SevenHead } from '#/features/room/seven_seats/seven_seats';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { AngelTimer } from './angel_timer';
import { HonourCard } from './honour_card';

export function Head({ room }: RoomViewProps) {
  const { angels } = room;
  useRedraw(angels);
  return (
    <SevenHead room={room}>
      <HeadLine>
        <RoomNoticeTag roomInfo={room.roomInfo} />
        <HeadTag text="玩法说明" onPress={showRules} />
        {angels?.isPlaying && <AngelTimer clock={angels.clock} />}
        <HotPushBadge room={room} />
      </HeadLine>
      {angels?.leader && <HonourCard room={room} angels={angels} leader={angels.leader} />}
    </SevenHead>
  );
}

function showRules() {
  maidianApi.upload('angel_v2_6', 'click');
  void WebPageDialog.show(`${settings.web.activities}/849`, { height: 600 });
}
