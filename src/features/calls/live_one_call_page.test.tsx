/*
 * Renders the page for a call to a man and waits for the price from the mocked configuration: 60
 * must appear as 60钻/分钟.
 */
import { render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { IncomingCall } from './incoming_call';
import CallPage from './live_one_call_page';

test('the page of a call shows the current price of a minute', async () => {
  openApp({ '/': { view: () => null }, '/live_one_call_page': { view: () => null } }, '/');
  // Must not be a woman: priceOfMinute gives her undefined, and the line under the button would
  // stay blank.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  const configs = [{ key: 'company_room_cost_per_minute', company_room_cost_per_minute: 60 }];
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(0, '', { configs }));
  const call = new IncomingCall(new UserInfo({ id: 5, gender: Gender.female }), '3', false);
  render(<CallPage call={call} />);
  // Waits instead of looking once, because the configuration arrives asynchronously.
  await screen.findByText('60钻/分钟');
  call.finish();
});
