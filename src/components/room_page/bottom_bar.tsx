import { useRedraw } from '#/base/controller';
import { FeaturesAt } from '#/components/room/feature_views';
import { SendMessageWrap } from '#/components/room/send_message_wrap';
import type { RoomController } from '#/control/room/room_controller';

/** The chat, and what else there is to do in a room. */
export function BottomBar({ room }: { room: RoomController }) {
  useRedraw(room);
  return (
    <SendMessageWrap room={room}>
      {!room.tools.isOpenNewSendMessageWrap && <FeaturesAt place="olderBar" room={room} />}
      <FeaturesAt place="bottomBar" room={room} />
    </SendMessageWrap>
  );
}
