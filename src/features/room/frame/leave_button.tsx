import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { RoomViewProps } from '../feature_views';

/** The way out of a room. */
export const LeaveButton = ({ room }: RoomViewProps) => (
  <Tap aria-label="离开直播间" hitSlop={7} onPress={() => room.closing.handleUserCloseRoom()}>
    <Img src="images/close_room.png" width={30} height={30} style={s.clear} />
  </Tap>
);

const s = sheet({ clear: { backgroundColor: 'transparent' } });
