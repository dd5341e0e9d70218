import { expect, test } from 'vitest';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { composeRow } from './rows';
import { testRoom } from './test_room';

test.each([
  ['a second ahead', 3601, 3600],
  ['a second behind', 599, 600],
])('where the host’s clock is %s, whoever may not speak reads whole minutes', async (_, left, remaining) => {
  const extra = { forbid_user: { id: 3 }, forbid_end_time: Dadavav.instance.getServerTimestampInSeconds() + left };
  const said = { targetId: '1', senderUserId: '1' } as ImMessage;
  const message = new RoomMessageCtrl(said, new UserInfo({ id: 1 }), Kind.forbidUser, '1', JSON.stringify(extra));
  expect(await composeRow(testRoom({ roomId: '1' }), message, {})).toMatchObject({ remaining });
});
