/*
 * Checks with a faked clock when `RoomAttention` lets a waiting callback come. The tests make the
 * room ready for prompts, put something in the way, register `come`, and move time to a moment
 * when it must still wait, then past its turn. After an obstacle has gone, two free checks in a
 * row, a second apart, are needed.
 */
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { CALL_GROUP } from '#/utils/toast/toast_overlay';
import { showToastWidget } from '#/utils/toast/toast_util';
import { testRoom } from '../test_room';

function lookAtRoom() {
  vi.useFakeTimers();
  Dadavav.instance.appLifecycleState = 'resumed';
  const { attention, kind } = testRoom({ roomId: 'r1' });
  // `isFree` compares the current page's name with `kind.page`, so without this page nothing would
  // come.
  openApp({ [kind.page ?? '']: { view: () => null } }, kind.page ?? '');
  return attention;
}

test('nothing comes between quick taps, while he waits for what he has tapped for, or right after the last prompt', async () => {
  const attention = lookAtRoom();
  const come = vi.fn();
  attention.touched();
  attention.whenFree(come);
  for (let i = 0; i < 8; i++) {
    await vi.advanceTimersByTimeAsync(700);
    attention.touched();
  }
  // The last tap, at 5.6 s, holds until 7.6 s. This wait lasts until 9.6 s and so is the last
  // obstacle.
  void ShowProgressHud.during(new Promise((answer) => setTimeout(answer, 4000)));
  await vi.advanceTimersByTimeAsync(4000);
  expect(come).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(5000);
  expect(come).toHaveBeenCalledOnce();
  attention.prompted();
  // A tap can't shorten the rest after a prompt: `Math.max` keeps the ten seconds over the tap's
  // two.
  attention.touched();
  attention.whenFree(come);
  await vi.advanceTimersByTimeAsync(9000);
  expect(come).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(5000);
  expect(come).toHaveBeenCalledTimes(2);
});

test('no invitation comes where somebody is about to answer a call', async () => {
  const attention = lookAtRoom();
  const come = vi.fn();
  showToastWidget('苏念来电', { groupKey: CALL_GROUP, duration: 20_000 });
  attention.whenFree(come);
  await vi.advanceTimersByTimeAsync(19_000);
  expect(come).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(4000);
  expect(come).toHaveBeenCalledOnce();
});

test('what follows on the end of something lets that be shown first', async () => {
  vi.useFakeTimers();
  Dadavav.instance.appLifecycleState = 'resumed';
  const { attention, auctionShows, kind } = testRoom({ roomId: 'r1', roomType: 'ROOMPLAY' });
  openApp({ [kind.page ?? '']: { view: () => null } }, kind.page ?? '');
  const come = vi.fn();
  // Unlike `whenFree`, this doesn't call at once in a free room, so the show can still start after
  // it.
  attention.afterwards(come);
  const hammer = { kind: 'sold' } as const;
  auctionShows?.show(hammer);
  await vi.advanceTimersByTimeAsync(5000);
  expect(come).not.toHaveBeenCalled();
  auctionShows?.seen(hammer);
  await vi.advanceTimersByTimeAsync(2000);
  expect(come).toHaveBeenCalledOnce();
});
