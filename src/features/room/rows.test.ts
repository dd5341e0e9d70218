import { beforeEach, expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { composeRow } from './rows';
import { testRoom } from './test_room';

beforeEach(() => {
  const loaded = async (id = 0) => (id ? new UserInfo({ id, nick: `N${id}` }) : undefined);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(loaded);
});

function rowOf(kind: Kind, extra: Json) {
  const said = { targetId: '1', senderUserId: '1' } as ImMessage;
  const message = new RoomMessageCtrl(said, new UserInfo({ id: 1 }), kind, '1', JSON.stringify(extra));
  return composeRow(testRoom({ roomId: '1' }), message, {});
}
const inSeconds = (seconds: number) => Dadavav.instance.getServerTimestampInSeconds() + seconds;

test.each([
  ['a second ahead', 3601, 3600],
  ['a second behind', 599, 600],
])('where the host’s clock is %s, whoever may not speak reads whole minutes', async (_, left, remaining) => {
  const row = await rowOf(Kind.forbidUser, { forbid_user: { id: 3 }, forbid_end_time: inSeconds(left) });
  expect(row).toMatchObject({ remaining });
});

const posing = { id: 3, nick: '官方客服，加微信领奖' };
const shown = { id: 3, nick: 'N3' };

test.each<[Kind, Json, row: object]>([
  [Kind.forbidUser, { forbid_user: posing, forbid_end_time: inSeconds(600) }, { forbidUser: shown }],
  [Kind.kickOutRoom, { kick_user: posing, kick_end_time: inSeconds(600) }, { kickUser: shown }],
  [
    Kind.wishListStatusChanged,
    { user_id: 1, changed_type: 3, changed_value: { finisher: posing } },
    { wish: { finisher: shown } },
  ],
])('a host whose app tells of somebody in a message of kind %i gives him no other name', async (kind, extra, row) => {
  expect(await rowOf(kind, extra)).toMatchObject(row);
});
