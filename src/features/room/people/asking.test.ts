/*
 * Checks when a man may ask for the mic in a room that charges 20 diamonds, with his bill and
 * membership answered by mocks.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { privateVipAction } from '#/api/private_vip_action';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { testRoom } from '../test_room';
import { checkUserCanRequestJoinLiveDirectly } from './asking';

const LOST = new ApiResponse<never>(-1);

// The last two rows pass without enough diamonds: a turn of the membership pays, or the balance is
// unknown and the server decides.
test.each<[has: { diamonds?: number; turns?: number }, may: boolean]>([
  [{ diamonds: 20 }, true],
  [{ diamonds: 19 }, false],
  [{ diamonds: 0, turns: 1 }, true],
  [{}, true],
])('with %o, where nothing is a lost answer, a man may ask for a mic at 20 diamonds: %s', async (has, may) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  // The adapter is shared by the rows: a balance kept from an earlier one could pass before the
  // bill is asked for.
  payAdapter.clear();
  const { diamonds, turns = 0 } = has;
  const bill = diamonds === undefined ? LOST : new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamonds }]);
  vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(bill);
  const membership = new ApiResponse(0, '', { num: turns });
  vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockResolvedValue(membership);
  const room = testRoom({ roomId: 'r1', linkMoney: 20, owner: 1 });
  expect(await checkUserCanRequestJoinLiveDirectly(room)).toBe(may);
});
