import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { nav, openApp } from '#/base/navigation';
import * as confirming from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showMatchmakerAgreement } from './matchmaker_agreement';
import { PermissionToOpen } from './permission_to_open';

vi.mock('./matchmaker_agreement', () => ({ showMatchmakerAgreement: vi.fn() }));

const RETRIED = 2000;
let permission: PermissionToOpen;

beforeEach(() => {
  vi.useFakeTimers();
  const page = { view: () => null };
  openApp({ '/index': page, '/open_room': page }, '/index');
  void nav.push('/open_room');
  vi.spyOn(roomAction, 'getAgreementStatus')
    .mockResolvedValue(new ApiResponse(0, '', { status: 0 }))
    .mockResolvedValueOnce(new ApiResponse(-1));
  vi.spyOn(DorvZTConfigManager.instance, 'refresh').mockResolvedValue(true).mockResolvedValueOnce(false);
  permission = new PermissionToOpen().begin();
});
afterEach(() => permission.end());

test('a host agrees, and sees which rooms there are, also where the first answers were lost', async () => {
  const redraw = vi.fn();
  permission.subscribe(redraw);
  await vi.advanceTimersByTimeAsync(RETRIED - 1);
  expect([vi.mocked(showMatchmakerAgreement).mock.calls.length, redraw.mock.calls.length]).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(100);
  expect([vi.mocked(showMatchmakerAgreement).mock.calls.length, redraw.mock.calls.length]).toEqual([1, 1]);
});

test('where all rooms are closed by now, he goes home', async () => {
  const tell = vi.spyOn(confirming, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(DorvZTConfigManager.instance, 'liveDatingStatus', 'get').mockReturnValue({ isAllClosed: true } as never);
  await vi.advanceTimersByTimeAsync(RETRIED);
  expect([tell.mock.calls.length, nav.current?.name]).toEqual([1, '/index']);
});
