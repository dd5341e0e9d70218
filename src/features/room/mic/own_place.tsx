import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import type { RoomNewRequestJoinLiveUsersController } from '../people/new_request_join_live_users';

/** Says how far the user has come in the queue for the mic. */
export function OwnPlace({ queue }: { queue: RoomNewRequestJoinLiveUsersController }) {
  useRedraw(queue);
  const place = queue.isInJoinRequestLocation(Dadavav.instance.currentLogonUser?.id);
  const words = queue.requestUsers.length ? `当前排名${place > 0 ? ` ${place}` : ''}` : '当前无人等待';
  return <QueueTitle words={words} />;
}

export const QueueTitle = ({ words }: { words: string }) => (
  <Txt size={16} weight={600} color={colors.ink} style={s.title}>
    {words}
  </Txt>
);

const s = sheet({ title: { paddingTop: 16, paddingBottom: 12, textAlign: 'center' } });
