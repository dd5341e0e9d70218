import { FeaturesAt } from '#/components/room/feature_views';
import { SendMessageWrap } from '#/components/room/send_message_wrap';
import type { RoomController } from '#/control/room/room_controller';

/** The chat, and what else there is to do in a room. */
export const BottomBar = ({ room }: { room: RoomController }) => (
  <SendMessageWrap room={room}>
    <FeaturesAt place="bottomBar" room={room} />
  </SendMessageWrap>
);
