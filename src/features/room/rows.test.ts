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
  vi.useFakeTimers({ toFake: ['Date'] });
  const loaded = async (id = 0) => (id ? new UserInfo({ id, nick: `N${id}` }) : undefined);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(loaded);
});

function rowOf(kind: Kind, extra: Json) {
  const said = { targetId: '1', senderUserId: '1' } as ImMessage;
  const message = new RoomMessageCtrl(said, new UserInfo({ id: 1 }), kind, '1', JSON.stringify(extra));
  return composeRow(testRoom({ roomId: '1' }), message, {});
}
const inSeconds = (seconds: number) => Dadavav.instance.getServerTimestampInSeconds() + seconds;

const user = { id: 3, nick: '陈默' };

test.each<[what: string, Kind, Json, row: object | undefined]>([
  [
    'a ban',
    Kind.forbidUser,
    { forbid_user: user, forbid_end_time: inSeconds(10) },
    { forbidUser: user, remaining: 10 },
  ],
  ['a ban that is over', Kind.forbidUser, { forbid_user: user, forbid_end_time: inSeconds(-1) }, undefined],
  ['a kick', Kind.kickOutRoom, { kick_user: user, kick_end_time: inSeconds(600) }, { kickUser: user }],
  [
    'a fulfilled wish',
    Kind.wishListStatusChanged,
    { user_id: 1, changed_type: 3, changed_value: { finisher_id: 3 } },
    { wish: { finisher: { id: 3, nick: 'N3' } } },
  ],
])('the row of %s', async (_, kind, extra, expected) => {
  const row = await rowOf(kind, extra);
  if (expected) expect(row).toMatchObject(expected);
  else expect(row).toBeUndefined();
});
