import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { userCharge } from './user_charge';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('the server is asked once a login, and not at all after a first payment', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  const offers = [
    { scene_type: 1, pic: 'social' },
    { scene_type: 0, pic: 'room' },
  ];
  const ask = vi
    .spyOn(payAction, 'doGetFirstChargeInfo')
    .mockResolvedValueOnce(new ApiResponse(500))
    .mockImplementation(async () => new ApiResponse(0, '', { is_first_charge: 1, first_charge_info: offers }));
  await userCharge.judgeUserFirstCharge();
  expect(userCharge.isFirstCharge).toBe(false);
  for (let i = 0; i < 2; i++) await userCharge.judgeUserFirstCharge();
  const { isFirstCharge, liveRoomChargeModel, socialChargeModel } = userCharge;
  expect([isFirstCharge, liveRoomChargeModel?.pic, socialChargeModel?.pic]).toEqual([true, 'room', 'social']);

  userCharge.reset();
  const late = userCharge.judgeUserFirstCharge();
  userCharge.firstChargeSucceed();
  await late;
  userCharge.reset();
  await userCharge.judgeUserFirstCharge();
  expect([userCharge.isFirstCharge, ask.mock.calls.length]).toEqual([false, 3]);
});
