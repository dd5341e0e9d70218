import { useRedraw } from '#/base/controller';
import { SheetHead } from '#/components/sheet_head';
import { Dadavav } from '#/model/dadavav';
import type { RoomNewRequestJoinLiveUsersController } from '../people/new_request_join_live_users';

/** Shows the user's place in the queue for the mic. */
export function OwnPlace({ queue }: { queue: RoomNewRequestJoinLiveUsersController }) {
  useRedraw(queue);
  const place = queue.isInJoinRequestLocation(Dadavav.instance.currentLogonUser?.id);
  const words = queue.count === 0 ? '当前无人等待' : `当前排名${place > 0 ? ` ${place}` : ''}`;
  return <SheetHead title={words} />;
}
