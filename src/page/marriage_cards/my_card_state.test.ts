/*
 * Follows one card through `MyCardState` against the simulated server: in review, refused, then
 * deleted. After each change it compares the four values the page depends on, so stamp, button
 * text and permission are checked together.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import * as confirm from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { MyCardState } from './my_card_state';

test('the own card tells how it stands, and once deleted leaves nothing behind', async () => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  // The confirmation is answered with yes, as no dialog can be tapped here.
  vi.spyOn(confirm, 'showConfirmDialog').mockResolvedValue(true);
  const { id } = as(world.settle('新来的'));
  world.marriageCards.publish(id, { pictures: 'a', aboutMe: '', aboutYou: '' }, false);
  const state = new MyCardState(Dadavav.instance.currentLogonUser ?? new UserInfo()).begin();
  onTestFinished(() => state.end());
  // Only the file name of the stamp is compared; an empty address stays an empty string.
  const look = () => [state.hasCard, state.statusImageUrl.split('/').pop(), state.bottomTitle, state.canPublish];

  // The first load runs by itself after `begin`, so the result has to be waited for.
  await vi.waitFor(() => expect(look()).toEqual([true, 'verify.png', '去发布我的征婚信息', false]));
  world.marriageCards.judge(id, false);
  await state.load();
  expect(look()).toEqual([true, 'not_pass.png', '去修改征婚信息', true]);
  // A new user object replaces the old one, which shows that a load takes the current user and not
  // the one given to the constructor.
  Dadavav.instance.currentLogonUser = Object.assign(new UserInfo(), Dadavav.instance.currentLogonUser, { height: 181 });
  await state.load();
  expect(state.cornerModel?.user?.height).toBe(181);
  // The reload set off by the deletion gets an error, so the empty state below must come from
  // `deleteCard` itself.
  world.faults.order({ at: '/api/user/feed/get_blind_date_card_detail', code: -1 });
  await state.deleteCard();
  await vi.waitFor(() => expect(look()).toEqual([false, '', '去发布我的征婚信息', true]));
  expect(state.cornerModel).toBeUndefined();
});
