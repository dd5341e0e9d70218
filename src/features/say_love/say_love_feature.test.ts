import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { EffectType } from '#/features/gifts/gift_dispatcher';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';

let room: RoomController;
let love: RoomController['sayLove'];
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const tell = (intimate: number, more = {}) =>
  love.handleMsgReceiver({ type: 2, data: { intimate, total: 99, success: 0, ...more } });

/** The host, a woman and a man, by seat. */
function sit(...ids: number[]) {
  for (const id of ids) {
    const user = new LiveRoomOnLiveUser(
      undefined,
      new UserInfo({ id, gender: (id - 1) as never }),
      room.roomInfo,
      `s${id}`,
    );
    user.pos = id - 1;
    room.onLiveUsersController.handleUserJoinLive(user);
  }
}
const leave = (id: number) => {
  const user = room.checkUserOnLive(id);
  if (user) room.onLiveUsersController.handleUserOffLive(user);
};

beforeEach(async () => {
  vi.useFakeTimers();
  testServices();
  DorvZTConfigManager.instance.liveRoomSayLoveDetail = { onoff: 1 };
  Dadavav.instance.appLifecycleState = 'resumed';
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  vi.spyOn(AudioUtil, 'playLiveRoomSayLoveDone').mockReturnValue(undefined as never);
  vi.spyOn(roomAction, 'getLiveRoomSayLoveState').mockResolvedValue(
    new ApiResponse(0, '', { intimate: 10, total: 99 }),
  );
  room = await enteredRoom({ owner: 1 });
  love = room.sayLove;
  sit(1, 2, 3);
  await pass(1000);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the heart fills with what the server tells, and never falls', () => {
  const shown = (intimate: number, more = {}) => {
    tell(intimate, more);
    return [love.progress.join('/'), love.heartLevel];
  };
  expect(shown(0)).toEqual(['10/99', 1]);
  expect(shown(50)).toEqual(['50/99', 3]);
  expect(shown(98)).toEqual(['98/99', 6]);
  expect(shown(120)).toEqual(['99/99', 6]);
  expect(shown(0, { total: 0 })).toEqual(['0/0', 0]);
});

test('the film waits for the gift that plays, and the gifts after it wait for the film', async () => {
  const { giftDispatcher: gifts } = room.effects;
  const played: string[] = [];
  gifts.registerGiftModelReceiver(EffectType.angel, ({ giftData }) => {
    played.push(String(giftData));
    return new Promise((done) => void setTimeout(done, 2000));
  });
  gifts.enqueue({ type: EffectType.angel, giftData: 'first' });
  tell(99);
  await pass(1500);
  expect(love.activityState).toBe('doing');
  gifts.enqueue({ type: EffectType.angel, giftData: 'second' });
  await pass(1000);
  expect([love.activityState, played]).toEqual(['playDone', ['first']]);
  love.endUnlock();
  await pass(0);
  expect([love.activityState, played]).toEqual(['done', ['first', 'second']]);
});

test('the film plays once, though several messages tell that the goal is reached', async () => {
  tell(99);
  tell(99);
  await pass(2000);
  expect(love.activityState).toBe('playDone');
  love.endUnlock();
  tell(99, { success: 1 });
  await pass(3000);
  expect([love.activityState, vi.mocked(AudioUtil.playLiveRoomSayLoveDone).mock.calls.length]).toEqual(['done', 1]);
});

test('a guest who leaves ends the activity: no film plays, and gifts go on', async () => {
  const { giftDispatcher: gifts } = room.effects;
  const play = vi.fn();
  gifts.registerGiftModelReceiver(EffectType.angel, play);
  tell(99);
  leave(3);
  await pass(5000);
  expect(love.activityState).toBe('none');
  sit(3);
  await pass(1000);
  tell(99);
  await pass(1000);
  gifts.enqueue({ type: EffectType.angel });
  expect([love.activityState, play.mock.calls.length]).toEqual(['playDone', 0]);
  leave(2);
  await pass(0);
  expect([love.activityState, play.mock.calls.length]).toEqual(['none', 1]);
});

test('a woman who blesses the two gives to the man', () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.female });
  const open = vi.spyOn(room.gifts, 'openGiftWall').mockReturnValue();
  love.sendGift();
  expect(open.mock.calls.map(([user]) => user?.id)).toEqual([3]);
});
