/*
 * Plays through the user's choice to get no invitations for 30 minutes, with a stubbed server and
 * a clock that moves only by hand. First the choice is made on this phone, then it comes from the
 * server as if made on another. The steps share the stored settings, so their order matters.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { getIsShowShieldModal, setLastUserChangeShieldModalSelect } from '#/utils/prefs/login';
import { handleShield, loadShield } from './shield';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a user who has ticked it gets no invitations for a while, on another phone either', async () => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  const state = { reject_time: 0, close_time: 30, default_close: 0 };
  // Each load gets a fresh copy of `state`, so changing it later affects the next load.
  vi.spyOn(roomAction, 'getUserControlGroupData').mockImplementation(async () => new ApiResponse(0, '', { ...state }));
  const report = vi.spyOn(roomAction, 'doRejectInvitePopupData').mockResolvedValue(new ApiResponse(0));
  const areShownIn = (minutes: number) => {
    vi.advanceTimersByTime(minutes * 60_000);
    return getIsShowShieldModal();
  };

  await loadShield();
  await handleShield(); // the card was closed without a tick
  expect([report.mock.calls, areShownIn(0)]).toEqual([[], true]);
  setLastUserChangeShieldModalSelect(true);
  report.mockResolvedValueOnce(new ApiResponse(-1));
  await handleShield(); // the server doesn't keep it
  // `splice(0)` also empties the record of calls, so the next check sees only what follows.
  expect([report.mock.calls.splice(0).length, areShownIn(0)]).toEqual([1, true]);
  await handleShield();
  // The steps add up: 29 minutes are still silent, and one more completes the 30.
  expect([report.mock.calls, areShownIn(29), areShownIn(1)]).toEqual([[[30]], false, true]);

  state.reject_time = Date.now() / 1000;
  await loadShield();
  expect([areShownIn(29), areShownIn(1)]).toEqual([false, true]);
});
