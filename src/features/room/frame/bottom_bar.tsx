import { useRedraw } from '#/base/controller';
import { FeaturesAt } from '../feature_views';
import type { RoomController } from '../room_controller';
import { SendMessageWrap } from '../send_message_wrap';

/** The chat, and what else there is to do in a room. */
export function BottomBar({ room }: { room: RoomController }) {
  useRedraw(room);
  return (
    <SendMessageWrap room={room}>
      <FeaturesAt place="bottomBar" and={room.tools.isOpenNewSendMessageWrap ? undefined : 'olderBar'} room={room} />
    </SendMessageWrap>
  );
}
