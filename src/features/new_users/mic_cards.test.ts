import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { newUserGuideAction } from '#/api/new_user_guide';
import { as, world } from '../../../sandbox/test_services';
import { claimCard } from './mic_cards';

test('who has got a card with a lost answer is not told that he is refused', async () => {
  as(world.register('新来的', 2));
  const ask = newUserGuideAction.doPostUserGetLinkCard;
  vi.spyOn(newUserGuideAction, 'doPostUserGetLinkCard').mockImplementationOnce(async (from) => {
    await ask(from);
    return new ApiResponse(-1);
  });
  const claiming = claimCard();
  expect((await claiming.run())?.isUnknown).toBe(true);
  expect((await claiming.run())?.errorCode).toBe(0);
  expect((await claiming.run())?.errorCode).toBe(1405);
});
