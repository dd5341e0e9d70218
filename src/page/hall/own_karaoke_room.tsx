/*
 * Draws one small button whose label, report and destination all depend on whether a room was
 * passed in.
 */
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { JhButton } from '#/components/jh_button';
import { trackHallEnterChatRoom, trackHallOpenChatRoom } from '#/control/track/track_hall';
import { jumpToRoom } from '#/features/room/jump_to_room';
import type { RoomInfo } from '#/model/room';

/** Leads into the user's own chat room, or to the form that opens one. */
export function OwnChatRoom({ room }: { room?: RoomInfo }) {
  const go = async () => {
    // The report goes out before the jump, so it counts the tap and not a successful entry. The
    // return keeps the form for a new room from opening as well.
    if (room) {
      trackHallEnterChatRoom();
      return jumpToRoom(room, 'chatroom_relation');
    }
    trackHallOpenChatRoom();
    // The log line below waits for the promise of `push`; if that rejects, nothing is logged.
    await nav.push('/open_chat_room', { fromBtn: 'my' });
    Logger.info('back to live dating from open chat room page');
  };
  return <JhButton text={room ? '我的房间' : '创建房间'} width={72} onPressed={() => void go()} size="small" />;
}
