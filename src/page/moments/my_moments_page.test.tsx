import { act, render } from '@testing-library/react';
import { test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import DynamicMinePage from './my_moments_page';

test('what the user changes about himself shows above his moments', async () => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(dynamicAction, 'doGetUserTimeline').mockResolvedValue(new ApiResponse(0, '', []));
  const me = new UserInfo({ id: 5, nick: '小雨' });
  Dadavav.instance.currentLogonUser = me;
  const { findByText } = render(<DynamicMinePage userId={5} />);
  await findByText('小雨');
  me.nick = '大雨';
  act(() => emiter.emit('current_user_info.update', me));
  await findByText('大雨');
});
