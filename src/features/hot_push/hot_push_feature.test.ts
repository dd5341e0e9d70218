/*
 * Runs the countdown of a hot push and the use of a card against a test room, on fake time. Each
 * test gets a fresh room that the logged-in user owns, starts pushes with end times on the
 * server's clock, and moves time on by hand. The confirm dialog is replaced by a spy that agrees
 * at once, and the titles it was called with show which notices the host got.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import * as alerts from '#/components/dialog/confirm_dialog';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { HotPushCard, HotPushCards } from './hot_push_cards';

let room: RoomController;
const notices = () => vi.mocked(alerts.showConfirmDialog).mock.calls.map(([{ title }]) => title);
const now = () => Dadavav.instance.getServerTimestampInMilliseconds();
/**
 * The async variant also lets promises settle between timers, which the notices and requests need.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

// Time is faked before the room is entered, so timers that the room starts are under control too.
// Owner 7 is the id of the logged-in user.
beforeEach(async () => {
  vi.useFakeTimers();
  testServices();
  vi.spyOn(alerts, 'showConfirmDialog').mockResolvedValue(true);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, role: 1, session: 's' });
  Dadavav.instance.appLifecycleState = 'resumed';
  room = await enteredRoom({ owner: 7 }, [], 'host');
  openApp({ [room.kind.page ?? '']: { view: () => null } }, room.kind.page ?? '');
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a push counts down and ends with one notice, although the server ends it too', async () => {
  const { hotPush } = room;
  hotPush.handleHotPushStart(now() - 1);
  expect(hotPush.isHotPushing).toBe(false);
  // 3,725,400 ms are cut to 3725 whole seconds: 1 hour, 2 minutes and 5 seconds.
  hotPush.handleHotPushStart(now() + 3_725_400);
  expect(hotPush.lastTimeText).toBe('01:02:05');
  // This start replaces the running countdown with one of 8 seconds; after 3 of them 5 are left,
  // the first value that counts as about to end.
  hotPush.handleHotPushStart(now() + 8400);
  await pass(3000);
  expect([hotPush.remainingSeconds, hotPush.isAboutToEnd]).toEqual([5, true]);
  // At 8 seconds the countdown ends the push itself. The call after it comes during the slide and
  // the supervisor's after the slide, so both are ignored and the first title stands.
  await pass(5000);
  hotPush.handleEndAnimationFinished();
  await pass(1500);
  hotPush.handleEndAnimationFinished({ finishedStr: '督导已终止热推' });
  await pass(5000);
  expect([hotPush.isHotPushing, notices()]).toEqual([false, ['房间热推时间已经结束']]);
});

// The end time that comes with the room starts a countdown only for its owner, here user 7.
test.each([
  ['host', 7, true],
  ['audience', 8, false],
] as const)('the countdown in a pushed room that is entered as %s', async (role, owner, isTold) => {
  const { hotPush } = await enteredRoom({ roomId: 'r2', owner, hotCardEndTime: now() + 60_000 }, [], role);
  await pass(0);
  expect(hotPush.isHotPushing).toBe(isTold);
});

test('a supervisor ends a push at once', async () => {
  room.hotPush.handleHotPushStart(now() + 60_000);
  room.hotPush.handleEndAnimationFinished({ finishedStr: '督导已终止热推' });
  // 90 seconds reach past the push's own 60, so a second notice from the countdown would show up
  // here.
  await pass(90_000);
  expect(notices()).toEqual(['督导已终止热推']);
});

test('a push that begins while the last one slides out goes on', async () => {
  room.hotPush.handleHotPushStart(now() + 1000);
  // The first push runs out after 1 second and would slide until 2.5. The new one starts at 2 and
  // must cancel that slide, or its timer would clear the push and show a notice.
  await pass(2000);
  room.hotPush.handleHotPushStart(now() + 60_000);
  await pass(9000);
  expect([room.hotPush.isHotPushing, notices()]).toEqual([true, []]);
});

test('the chosen card is used, also when the list has changed since', async () => {
  const use = vi
    .spyOn(roomAction, 'useHotCard')
    .mockImplementation(async () => new ApiResponse(0, '', { end_time: now() + 9000 }));
  const list = vi.spyOn(roomAction, 'getCardList');
  list.mockResolvedValue(new ApiResponse(0, '', { list: [{ id: 1 }, { id: 2 }] }));
  const cards = new HotPushCards(room).begin();
  await pass(0);
  const [, second = new HotPushCard()] = cards.rows;
  // Card 2 moves from the second place to the first, so a use by position would send 3.
  list.mockResolvedValue(new ApiResponse(0, '', { list: [{ id: 2 }, { id: 3 }] }));
  await cards.refresh();
  await cards.use.run(second);
  expect([use.mock.calls, room.hotPush.remainingSeconds]).toEqual([[['l1', 2]], 9]);
  cards.end();
});
