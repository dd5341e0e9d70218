/*
 * Checks `InviteRecords` together with the real `JoinLiveInvitationManager`, so that the tests see
 * what both hold after a load, a tap and a refresh. The server's answer, the statistics, the
 * connectivity listener and the clock are replaced. The manager is a singleton, which is why its
 * list is emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { JoinLiveInvitationManager } from '#/features/invitation/received_invitations';
import * as rooms from '#/features/room/jump_to_room';
import { Dadavav } from '#/model/dadavav';
import { connectivity } from '#/platform/device/connectivity';
import { getInviteTimeDiff, InviteRecords } from './invite_records';

const NOW = 1_700_000_000_000;
const kept = JoinLiveInvitationManager.instance;
let list: InviteRecords;

/** From the host of each room, so many seconds before or after the home page began. */
const told = (...rows: [room: string, seconds: number][]) =>
  rows.map(([room_id, seconds], i) => ({
    user: { id: i + 1, liveinfo: { room_id, live_id: 'x', state: 1, room_type: 'LIVE' } },
    invite_time: NOW / 1000 + seconds,
  }));

// The order matters: the server's time is set at `NOW`, and the clock then moves on a minute, so
// that the invitations at +5 and +9 seconds lie after the start yet in the past.
beforeEach(async () => {
  vi.useFakeTimers({ now: NOW });
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {});
  Dadavav.instance.setServerTimestamp(NOW / 1000);
  vi.setSystemTime(NOW + 60_000);
  kept.invitations.length = 0;
  const data = { list: [...told(['old', -5], ['a', 5], ['b', 9]), {}], has_more: 0, timestamp: 30 };
  vi.spyOn(roomAction, 'doGetJoinLiveInvitationList').mockResolvedValue(
    new ApiResponse(0, '', data, { data }) as never,
  );
  list = new InviteRecords().begin();
  // Advancing by 0 lets the pending promises settle, so the rows are there when a test begins.
  await vi.advanceTimersByTimeAsync(0);
});
afterEach(() => list.end());

const unread = () => kept.getUnreadInvitationList().map(({ roomId }) => roomId);

// The refresh brings the same answer again, in which nothing says that 'a' was read; the mark has
// to come from the kept list.
test('what came before the home page began is no news; what was seen stays so', async () => {
  expect(unread()).toEqual(['a', 'b']);
  kept.markInvitationRead('a');
  await list.refresh();
  expect(unread()).toEqual(['b']);
});

// The replaced jump marks its room as over at once but stays pending until `answer` is called,
// which leaves time for the second tap.
test('a tap while another room is being entered closes nothing', async () => {
  let answer = (_hasEntered: boolean) => {};
  const jump = vi.spyOn(rooms, 'jumpToRoom').mockImplementation((room) => {
    room.isOver = true;
    return new Promise((resolve) => {
      answer = resolve;
    });
  });
  const [, a, b] = list.rows;
  if (!a || !b) throw new Error('nobody has invited');
  const first = list.open.run(a, 1);
  await list.open.run(b, 2);
  expect(jump).toHaveBeenCalledTimes(1);
  answer(false);
  await first;
  expect([a.isRoomClosed, b.isRoomClosed]).toEqual([true, false]);
  expect(unread()).toEqual(['b']);
});

// The pairs sit on both sides of each change of unit; -300 is an invitation from the future, as
// with clocks that disagree.
test.each([
  [-300, '1分钟前'],
  [30, '1分钟前'],
  [3599, '59分钟前'],
  [3600, '1小时前'],
  [86_399, '23小时前'],
  [86_400, '1天前'],
])('%i seconds ago is %s', (seconds, text) => {
  expect(getInviteTimeDiff(Date.now() - seconds * 1000)).toBe(text);
});
