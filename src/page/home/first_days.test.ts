/*
 * Tests two things the home page shows to new users: the tip that their greetings were sent, and
 * the card for the mic on the second day. The server's answers are mocked and differ by error
 * code, and each case checks whether something appears. Fake timers run through the delays, after
 * which the dynamic imports of the dialogs are awaited.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { newUserGuideAction } from '#/api/new_user_guide';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { greetRecommended } from '#/features/greetings/greet_recommended';
import * as cards from '#/features/new_users/mic_cards';
import { NewUserGuideManager } from '#/features/new_users/new_user_guide_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { checkSignIn, showUploadSuccessTip } from './first_days';

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

// Only code 0 counts as greeted. The tip then lies on top of the page, so the current route is no
// page; after -1 the page stays on top.
test.each([
  [0, 'he is told so'],
  [-1, 'he is told nothing'],
])('where the greetings of somebody new are answered with %i, %s', async (code) => {
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  vi.spyOn(friendAction, 'doBatchLike').mockResolvedValue(new ApiResponse(code));
  void greetRecommended([21]);
  showUploadSuccessTip([new UserInfo({ id: 21 })]);
  await vi.advanceTimersByTimeAsync(5000);
  // Advancing the fake clock does not wait for modules that are still being imported, so this has
  // to.
  await vi.dynamicImportSettled();
  expect(nav.current.isPage).toBe(code !== 0);
});

// Code 0 hands out the card, so the event and the dialog come once each. Code 1405 means he has it
// already, and both stay away.
test.each([
  ['now', 0, 1],
  ['before', 1405, 0],
])('a man has got his card of the second day %s: so often he and his room hear of it', async (_, code, times) => {
  // Without a male user, the second day and a card not yet fetched, checkSignIn would return
  // before asking the server.
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { gender: Gender.male });
  vi.spyOn(NewUserGuideManager, 'todayIsNextDay').mockReturnValue(true);
  vi.spyOn(NewUserGuideManager, 'isGetLinkCard').mockResolvedValue(false);
  const shown = vi.spyOn(cards, 'showGetMaleCard').mockResolvedValue(undefined);
  vi.spyOn(newUserGuideAction, 'doPostUserGetLinkCard').mockResolvedValue(new ApiResponse(code));
  const told = vi.fn();
  emiter.on('refresh_link_card', told);
  void checkSignIn();
  await vi.advanceTimersByTimeAsync(5000);
  await vi.dynamicImportSettled();
  // Takes the listener off so that it does not live on into the next case.
  emiter.off('refresh_link_card', told);
  expect([told.mock.calls.length, shown.mock.calls.length]).toEqual([times, times]);
});
