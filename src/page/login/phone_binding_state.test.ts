import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { PhoneBindingState } from './phone_binding_state';

test('there is no way back to a SIM card whose number the carrier could not tell', async () => {
  const asked = vi.spyOn(jverifyPreLogin, 'preLogin').mockResolvedValue();
  const state = new PhoneBindingState('chat').begin();
  state.typeNumber();
  await asked.mock.results[0]?.value;
  await Promise.resolve();
  expect([state.goBack(), state.loginView]).toEqual([false, 'phoneCode']);
  state.end();
});

test.each([
  ['was bound', true, 'complete', 0],
  ['was not', false, 'oneClickIndex', 1],
])('where no answer tells so, the user still sees that his number %s', async (_, isBound, view, toasted) => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const { id } = as(world.settle(`微信${isBound}`));
  const gate = registry.put(new NotBindWechatController());
  await vi.waitUntil(() => gate.bindInfoLoaded);
  if (isBound) world.phones.set('13800100099', id);
  world.faults.order({ at: '/api/user/account/phone_bind', code: -1 });
  const state = new PhoneBindingState('chat').begin();
  await state.bindByCode({ phone: '13800100099', requestId: '', code: '1234', countryCode: '86' });
  expect([state.loginView, toast.mock.calls.length]).toEqual([view, toasted]);
  state.end();
  registry.clear();
});
