import { useRedraw } from '#/base/controller';
import { BarButton } from '#/components/room/bar_button';
import { FeaturesAt } from '#/components/room/feature_views';
import { SendMessageWrap } from '#/components/room/send_message_wrap';
import { showSharePop } from '#/components/room/share_pop';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { RoomController } from '#/control/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** The chat, and what else there is to do in a room. */
export function BottomBar({ room }: { room: RoomController }) {
  useRedraw(room);
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  return (
    <SendMessageWrap room={room}>
      <FeaturesAt place="bottomBar" room={room} />
      {!isProfitHidden() && !(isMan && room.role === 'guest') && (
        <BarButton name="分享" picture="share_room" onPress={() => showSharePop(room.roomInfo)} />
      )}
    </SendMessageWrap>
  );
}
