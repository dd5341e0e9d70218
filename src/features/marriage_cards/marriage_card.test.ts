/*
 * Checks that the offer to publish a marriage card comes at the configured greeting, and only to a
 * user who is known to have none. The dialog and the opening of pages are mocked, so each row
 * chooses the answer and sees what becomes of the greeting.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { nav } from '#/base/navigation';
import * as dialogs from '#/components/dialog/picture_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { as, world } from '../../../sandbox/test_services';
import { offerOwnMarriageCard } from './marriage_card';

test.each([
  ['wants a card', true, 'withheld', 1],
  ['would rather greet', false, 'uncounted', 0],
  ['does neither', undefined, 'withheld', 0],
])('who greets because of cards and has none is asked once: he %s', async (_, choice, greets, pages) => {
  // With 2 configured, the first greeting is only counted and the second one asks. The third is
  // past the number and, since the count must equal it, does not ask again.
  vi.spyOn(DorvZTConfigManager.instance, 'blindDateTipsCount', 'get').mockReturnValue(2);
  const ask = vi.spyOn(dialogs, 'showPictureDialog').mockResolvedValue(choice);
  const push = vi.spyOn(nav, 'push').mockResolvedValue(undefined);
  as(world.settle(`新来的${greets}${choice}`));
  expect(await offerOwnMarriageCard()).toBe('counted');
  expect(ask).not.toHaveBeenCalled();
  expect(await offerOwnMarriageCard()).toBe(greets);
  expect(push).toHaveBeenCalledTimes(pages);
  expect(await offerOwnMarriageCard()).toBe('counted');
  expect(ask).toHaveBeenCalledTimes(1);
});

test('nobody is asked to make a card before it is known that he has none', async () => {
  // With 1 configured the very first greeting would ask, so it is the failed request alone that
  // prevents it here.
  vi.spyOn(DorvZTConfigManager.instance, 'blindDateTipsCount', 'get').mockReturnValue(1);
  vi.spyOn(blindAction, 'getMyBlindDateCardDetailInfo').mockResolvedValue(new ApiResponse(-1));
  const ask = vi.spyOn(dialogs, 'showPictureDialog').mockResolvedValue(undefined);
  as(world.settle('新来的'));
  expect(await offerOwnMarriageCard()).toBe('counted');
  expect(ask).not.toHaveBeenCalled();
});
