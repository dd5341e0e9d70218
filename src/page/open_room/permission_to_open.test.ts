import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { nav, openApp } from '#/base/navigation';
import * as confirming from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showMatchmakerAgreement } from './matchmaker_agreement';
import { PermissionToOpen } from './permission_to_open';

vi.mock('./matchmaker_agreement', () => ({ showMatchmakerAgreement: vi.fn() }));

beforeEach(() => {
  const page = { view: () => null };
  openApp({ '/index': page, '/open_room': page }, '/index');
  void nav.push('/open_room');
  vi.spyOn(roomAction, 'getAgreementStatus').mockResolvedValue(new ApiResponse(0, '', { status: 0 }));
  vi.spyOn(DorvZTConfigManager.instance, 'refresh').mockResolvedValue(true);
});

test('a host is asked to accept the agreement', async () => {
  new PermissionToOpen().begin();
  await vi.waitFor(() => expect(showMatchmakerAgreement).toHaveBeenCalledOnce());
});

test('where all kinds of rooms are closed, the page leads home', async () => {
  const tell = vi.spyOn(confirming, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(DorvZTConfigManager.instance, 'liveDatingStatus', 'get').mockReturnValue({ isAllClosed: true } as never);
  new PermissionToOpen().begin();
  await vi.waitFor(() => expect([tell.mock.calls.length, nav.current?.name]).toEqual([1, '/index']));
});
