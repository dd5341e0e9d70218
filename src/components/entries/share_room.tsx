import { useRedraw } from '#/base/controller';
import { BarButton } from '#/components/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/components/room/feature_views';
import { showSharePop } from '#/components/room/share_pop';
import { showShareSheet } from '#/components/share/share_sheet';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Tells others of the room. */
function ShareRoomWidget({ room }: RoomViewProps) {
  useRedraw(room);
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  if (isProfitHidden() || room.kind.isPrivate) return null;
  if (room.kind.seating === 'pair' && isMan && room.role === 'guest') return null;
  const share = () =>
    room.kind.hasAuction ? showShareSheet({ type: 'room', room: room.roomInfo }) : showSharePop(room.roomInfo);
  return <BarButton guard="own" name="分享" picture="share_room" onPress={share} />;
}

export const shareViews = { bottomBar: ShareRoomWidget, barOrder: 3 } satisfies FeatureViews;
