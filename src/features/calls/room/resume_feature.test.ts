import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { imAction } from '#/api/im_action';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { RoomAgent } from '#/features/room/room_agent';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { CompanyActionOpType as Action } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { Balance } from '#/model/wallet';
import { streamEngine } from '#/platform/stream/engine';
import * as toastOverlay from '#/utils/toast/toast_overlay';
import { showToastWidget } from '#/utils/toast/toast_util';
import { receiveCompanyAction } from '../receive_call_action';
import { enteredCall, HE, SHE, STRANGER } from './test_call';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const room = { room_id: 'r1', live_id: 'l1', room_type: 'ROOM_COMPANY', owner: SHE, host_streamId: 'hers anew' };

const told = (sender: number, action: Action, more: object = {}) => {
  const extra = JSON.stringify({ action_type: action, company_record_id: '3', ...more });
  return receiveCompanyAction({ sender: new UserInfo({ id: sender }), extra } as PrivateMessageCtrl, false);
};
/** The streams that the user has begun since. */
const streams = () => vi.mocked(streamEngine.publisher.start).mock.calls.map(([id]) => id);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(companyAction, 'doCompanyAction').mockReset().mockResolvedValue(new ApiResponse(0));
  vi.spyOn(companyAction, 'doStartCompanyCall')
    .mockReset()
    .mockResolvedValue(new ApiResponse(0, '', { room }));
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(imAction, 'getUserCanGoCompanyRoomStatus').mockResolvedValue(new ApiResponse(0, '', { checkres: 0 }));
});
afterEach(async () => {
  vi.useRealTimers();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('he has lost the call and calls again: she takes it where she is, phone in her pocket, silent and unseen if she was', async () => {
  const { room: hers, call, comes } = await enteredCall('host');
  await comes();
  await pass(30);
  await hers.muting.mutePublish(true);
  await hers.publishing.enableCameraStatus(false);
  vi.mocked(showToastWidget).mockRestore();
  const away = vi.spyOn(Dadavav.instance, 'appLifecycleState', 'get').mockReturnValue('paused');
  vi.mocked(streamEngine.publisher.start).mockClear();
  await Promise.all([told(HE, Action.CompanyActionCall), told(HE, Action.CompanyActionCall)]);
  expect(streams()).toEqual(['hers anew', 'hers anew']);
  expect(hers.onLiveUsersController.getSelfOnLiveUser()).toMatchObject({
    ...{ muted: true, cameraStatus: 1, streamId: 'hers anew' },
  });
  expect(call.callSeconds.value).toBe(0);
  away.mockRestore();
  const read = vi.spyOn(toastOverlay, 'showToast').mockReturnValue();
  emiter.emit('app_lifecycle_resumed');
  expect(read).not.toHaveBeenCalled(); // no text about a return
});

test('he couldn’t get to their room and calls again: she takes it there, though she still waits for its streams', async () => {
  await enteredCall('host');
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(undefined);
  vi.mocked(streamEngine.publisher.start).mockClear();
  await told(HE, Action.CompanyActionCall);
  expect(streams()).toEqual(['hers anew']);
});

test('nothing is answered once she has hung up', async () => {
  const { call } = await enteredCall('host');
  const calls = Promise.all([told(HE, Action.CompanyActionCall), told(HE, Action.CompanyActionCall)]);
  await call.hangUp();
  await pass(5);
  await calls;
  expect(companyAction.doCompanyAction).toHaveBeenCalledTimes(1);
});

test.each<[what: string, sender: number, action: Action, roomId: string]>([
  ['a stranger calls', STRANGER, Action.CompanyActionCall, 'r1'],
  ['he has taken his call back', HE, Action.CompanyActionCancel, 'r1'],
  ['the server leads elsewhere', HE, Action.CompanyActionCall, 'r2'],
])('her stream goes on when %s', async (_, sender, action, roomId) => {
  await enteredCall('host');
  const elsewhere = new ApiResponse(0, '', { room: { ...room, room_id: roomId } });
  vi.mocked(companyAction.doStartCompanyCall).mockResolvedValue(elsewhere);
  vi.mocked(streamEngine.publisher.start).mockClear();
  await told(sender, action);
  expect(streams()).toEqual([]);
});

test('she comes back: he answers, and follows only her, and only in their room', async () => {
  const { room: his } = await enteredCall('guest');
  await his.muting.mutePublish(true);
  vi.mocked(streamEngine.publisher.start).mockClear();
  await told(SHE, Action.CompanyActionCall);
  expect(companyAction.doCompanyAction).toHaveBeenCalledWith(4, SHE, SHE, HE, { companyRecordId: '3' });
  const start = { room_info: room, stream_id: 'his anew' };
  await told(STRANGER, Action.CompanyConversationStart, start);
  await told(SHE, Action.CompanyConversationStart, { ...start, room_info: { ...room, room_id: 'r2' } });
  expect(streams()).toEqual([]);
  await told(SHE, Action.CompanyConversationStart, start);
  expect(streams()).toEqual(['his anew']);
  await his.muting.onCurrentUserMute(new UserInfo({ id: SHE }), false);
  expect(his.onLiveUsersController.getSelfOnLiveUser()?.muted).toBe(true); // muted by the user
});

test('she calls again in the last second that he can pay: he has the minute that this costs him to its end', async () => {
  vi.spyOn(DorvZTConfigManager.instance, 'companyRoomCostPerMinute', 'get').mockReturnValue(50);
  const balance = new Balance([{ kind: 'diamond', num: 10 }]);
  vi.spyOn(payAdapter, 'getMyBalance').mockImplementation(async () => (payAdapter.balance = balance));
  const { room: his } = await enteredCall('guest');
  await his.recharge?.onBilled();
  await pass(59.5);
  await told(SHE, Action.CompanyActionCall);
  await told(SHE, Action.CompanyConversationStart, { room_info: room, stream_id: 'his anew' });
  await pass(40);
  expect([his.isRegistered, his.recharge?.remainSeconds.value]).toEqual([true, 20]);
  payAdapter.clear();
});

test('he begins anew only with a call that his app has taken, and once with each', async () => {
  await enteredCall('guest');
  vi.mocked(streamEngine.publisher.start).mockClear();
  const begin = () => told(SHE, Action.CompanyConversationStart, { room_info: room, stream_id: 'his anew' });
  await Promise.all([begin(), begin()]);
  expect(streams()).toEqual([]); // each would cost a first minute
  await Promise.all([told(SHE, Action.CompanyActionCall), begin(), begin()]);
  expect(streams()).toEqual(['his anew']);
});
