import { expect, test } from 'vitest';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import type { SystemMessageCtrl } from '#/control/message/messages';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

test('the others hear of the host’s place among receivers, whichever of her places has changed', async () => {
  const { said } = testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  const { presence, ranks } = await enteredRoom({ owner: 7, creator: new UserInfo({ id: 7 }) }, [], 'host');
  const change = (rank_type: number, rank_value: number, user_id = 7) =>
    emiter.emit('sys_ctrl_realtime_weekly_rank_change', {
      extra: JSON.stringify({ user_id, rank_type, rank_value }),
    } as SystemMessageCtrl);
  change(2, 40); // her place among receivers isn't known yet
  ranks.onRefreshHostInfo({ weekly_gift_rank: '{"receive_rank":3,"receive_list_type":1}' });
  for (const [type, value, uid] of [
    [2, 12],
    [1, 2],
    [1, 9, 8],
  ] as const)
    change(type, value, uid);
  await new Promise(setImmediate);
  const told = said.map(([, , extra]) => JSON.parse(String(extra.weekly_gift_rank)) as Json);
  expect(told).toEqual([
    { send_rank: 12, receive_rank: 3, receive_list_type: 1 },
    { send_rank: 12, receive_rank: 2, receive_list_type: 1 },
  ]);
  expect(ranks.week?.receiveRank).toBe(2);
  presence.handleUserInfoUpdate(new UserInfo({ id: 7 })); // her profile is another, and tells of no places
  expect(ranks.week?.receiveRank).toBe(2);
});
