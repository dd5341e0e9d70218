import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testRoom } from '#/features/room/test_room';
import { GiftModel } from '#/model/gift';
import { GiftWallOpenType, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { GiftCell } from './gift_cell';
import { GiftWrapState } from './gift_wrap_state';

test.each([
  ['a gift that isn’t for rows is given once', 0, 1],
  ['one for rows with each tap', 1, 2],
])('before a slow phone shows anything, %s', (_what, giftContinue, times) => {
  const payload = { giftWallOpenType: GiftWallOpenType.sendToDefaultUser, sendGiftType: Tab.normal, selectGiftId: -1 };
  const panel = new GiftWrapState(testRoom({ roomId: 'r1' }), payload, () => {});
  const give = vi.spyOn(panel, 'tapGift').mockReturnValue(undefined);
  render(<GiftCell gift={new GiftModel({ id: 9, name: '城堡', giftContinue })} panel={panel} />);
  const cell = screen.getByRole('button');
  for (const timeStamp of [5000, 5900]) {
    const click = createEvent.click(cell);
    Object.defineProperty(click, 'timeStamp', { value: timeStamp });
    fireEvent(cell, click);
  }
  expect(give).toHaveBeenCalledTimes(times);
});
