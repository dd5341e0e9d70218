/*
 * Checks that holding the button stops when its view unmounts, through the cleanup in ComboButton,
 * and when the app is paused, through the event. sendAgain is replaced, so nothing is paid, and
 * combo is set by hand because hold() does nothing without one.
 */
import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { testRoom } from '#/features/room/test_room';
import { GiftModel } from '#/model/gift';
import { GiftWallOpenType, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { GiftSeries } from '../give_in_room';
import { GiftWrapState } from './gift_wrap_state';
import { ComboButton } from './sending_combo';

test.each<[what: string, happens: (unmount: () => void) => void]>([
  ['that has left the page', (unmount) => unmount()],
  ['of an app in the background', () => emiter.emit('app_lifecycle_paused')],
])('a held button %s gives nothing more', async (_, happens) => {
  vi.useFakeTimers();
  const gift = new GiftModel({ id: 4, giftContinue: 1 });
  const payload = { giftWallOpenType: GiftWallOpenType.sendToDefaultUser, sendGiftType: Tab.normal, selectGiftId: -1 };
  const panel = new GiftWrapState(testRoom({ roomId: 'r1' }), payload, () => {});
  const { sending } = panel;
  const give = vi.spyOn(sending, 'sendAgain').mockResolvedValue();
  sending.combo = { gift, series: new GiftSeries(), tab: Tab.normal };
  const { unmount } = render(<ComboButton panel={panel} gift={gift} />);
  sending.hold();
  happens(unmount);
  // The one call allowed is the one hold() makes at once. Unreleased, it would repeat every 350
  // ms, 28 times in these 10 seconds.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(give).toHaveBeenCalledOnce();
});
