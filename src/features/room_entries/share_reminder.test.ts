import { expect, test, vi } from 'vitest';
import type { RoomController } from '#/features/room/room_controller';
import { ShareReminder } from './share_reminder';

test('the reminder comes once, three minutes after the first entrance', () => {
  vi.useFakeTimers();
  const reminder = new ShareReminder({} as RoomController).begin();
  const after = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return reminder.isOn;
  };
  reminder.onEntered();
  expect(after(170)).toBe(false);
  reminder.onEntered(); // the connection was lost
  expect([after(10), after(7), after(1), after(300)]).toEqual([true, true, false, false]);
  vi.useRealTimers();
});
