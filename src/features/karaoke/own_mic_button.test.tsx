import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { auctionAction } from '#/api/auction_action';
import { openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ChatRoomController } from './karaoke_feature';
import { OwnMicButton } from './own_mic_button';

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('whoever leaves the mic among friends sees that a slow server is at it', async () => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  const me = new UserInfo({ id: 7, gender: 1, session: 's' });
  Dadavav.instance.currentLogonUser = me;
  testPhone();
  testServices();
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(auctionAction, 'doUpdateRole').mockReturnValue(new Promise(() => {}));
  const room = await enteredRoom({ owner: 1, roomType: 'ROOMCHAT' });
  vi.spyOn(room, 'checkUserOnLive').mockReturnValue({} as never);
  Object.assign(room.chatRoom?.slots ?? {}, { liveSlot: { 2: me } });
  render(<OwnMicButton chat={room.chatRoom as ChatRoomController} />);
  fireEvent.click(screen.getByText('下麦'));
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(screen.queryByRole('progressbar')).toBeTruthy();
});
