import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { comeToMic } from './come_to_mic';
import type { PrivateRoomState } from './private_room_state';

const ME = 7;
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;

beforeEach(() => {
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.male, session: 's' });
  phone = testPhone();
  services = testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function arrive() {
  const room = await enteredRoom({ roomType: 'PRIVATE', owner: 1 });
  const close = vi.fn();
  const props = { roomUser: { user: Dadavav.instance.currentLogonUser, role: 'audience' }, convertPrivate: false };
  return { room, close, page: { room, close, props, closed: false } as unknown as PrivateRoomState };
}

test('a guest comes to the mic, also where one answer about it is lost', async () => {
  const { room, close, page } = await arrive();
  await comeToMic(page);
  expect(vi.mocked(roomAction.doConfirmJoinLive).mock.lastCall?.[2]).toEqual({ isFree: true }); // is said twice then
  expect([room.role, phone.inUse.has('stream'), services.server.isLinked]).toEqual(['guest', true, true]);
  expect([close.mock.calls.length, services.toast]).toEqual([0, []]);
});

test.each(['doRequestJoinLive', 'doConfirmJoinLive'] as const)(
  'whoever leaves during %s keeps no seat, and reads nothing of it',
  async (step) => {
    const { room, page } = await arrive();
    const ask = vi.mocked(roomAction[step]).getMockImplementation() as (...about: unknown[]) => Promise<never>;
    vi.mocked(roomAction[step]).mockImplementationOnce(async (...about: unknown[]) => {
      const answer = await ask(...about);
      void room.leaveRoom();
      return answer;
    });
    await comeToMic(page);
    await vi.waitFor(() => expect(services.server.isLinked).toBe(false));
    expect([phone.inUse.has('stream'), services.toast]).toEqual([false, []]);
  },
);

test.each<[code: number, told: string[]]>([
  [815, ['稍后再试', '麦上已经有其他嘉宾，请退出直播间后重新申请上麦，上麦成功后开始计费！']],
  [812, ['稍后再试']],
])('refused with %i, he reads why, and leaves', async (errorCode, told) => {
  const { close, page } = await arrive();
  vi.mocked(roomAction.doRequestJoinLive).mockResolvedValueOnce({ errorCode, errorMsg: '稍后再试' });
  await comeToMic(page);
  expect([services.toast, close.mock.calls.length]).toEqual([told, 1]);
});

test('whose line breaks on his way to the mic reads that he hasn’t come there', async () => {
  const { room, close, page } = await arrive();
  const confirm = vi
    .mocked(roomAction.doConfirmJoinLive)
    .getMockImplementation() as typeof roomAction.doConfirmJoinLive;
  vi.mocked(roomAction.doConfirmJoinLive).mockImplementationOnce((...about) => {
    void room.recovery.onLiveRoomDisconnect(2);
    return confirm(...about);
  });
  await comeToMic(page);
  expect(services.toast.at(-1)).toContain('上麦失败');
  expect(close).toHaveBeenCalledOnce();
});

test('a seat on which nobody sees him is given back', async () => {
  const { close, page } = await arrive();
  phone.answers.start = [false, false, false, false];
  await comeToMic(page);
  await vi.waitFor(() => expect(services.server.isLinked).toBe(false));
  expect(services.toast.at(-1)).toContain('上麦失败');
  expect(close).toHaveBeenCalledOnce();
});
