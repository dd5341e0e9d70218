import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { trackGiftGuide } from '#/control/track/track_guides';
import * as gifts from '#/features/gifts/give_in_room';
import { showGiftTip } from '#/features/gifts/prompt/send_gift_tip';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { LiveRoomConfigGiftModel } from '#/model/live_room_config';
import { UserInfo } from '#/model/user';
import { showFavorableReminderDialog } from './favorable_reminder_dialog';

const woman = new UserInfo({ id: 8, gender: 1 });
const rose = Object.assign(new LiveRoomConfigGiftModel(), { id: 4, title: '送玫瑰' });
const guide = { user: woman, index: 0, isPaid: false };

test.each<[button: string, show: (room: RoomController) => unknown]>([
  ['送给她', (room) => showFavorableReminderDialog(room, guide, new GiftModel({ id: 4 }), trackGiftGuide.woman)],
  ['送玫瑰', (room) => showGiftTip(room, woman, [rose, new LiveRoomConfigGiftModel()])],
])('the app has nobody pay for a woman who has blocked him: %s', async (button, show) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  testServices();
  vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(new ApiResponse(910, '对方拒绝接收你的消息'));
  const give = vi.spyOn(gifts, 'giveInRoom');
  const room = await enteredRoom();
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  void show(room);
  fireEvent.click(await screen.findByRole('button', { name: new RegExp(button) }));
  await vi.waitFor(() => expect(nav.stack.length).toBe(1));
  expect(give).not.toHaveBeenCalled();
});
