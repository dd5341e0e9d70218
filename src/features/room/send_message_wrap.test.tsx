import { act, render } from '@testing-library/react';
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { SendMessageWrap } from './send_message_wrap';
import { testRoom } from './test_room';

test('whoever says something in a room on a slow line sees that it is on its way', async () => {
  vi.useFakeTimers();
  const room = testRoom({ roomId: 'r1', roomType: 'ROOMCHAT' });
  vi.spyOn(userAction, 'doCheckMessage').mockReturnValue(new Promise(() => {}));
  const { queryByText } = render(<SendMessageWrap room={room} />);
  void room.sendMessageController.handleLiveRoomChatMsgInputSubmitted('大家好');
  expect(queryByText('发送中…')).toBe(null);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(queryByText('发送中…')).toBeTruthy();
  vi.useRealTimers();
});

test('the buttons of a room outlast what somebody types, and ask the server nothing anew', async () => {
  const room = testRoom({ roomId: 'r1', roomType: 'LIVE' });
  const [came, went] = [vi.fn(), vi.fn()];
  const Button = () => {
    useEffect(() => {
      came();
      return went;
    }, []);
    return 'lottery';
  };
  const { getByText, queryByText } = render(
    <SendMessageWrap room={room}>
      <Button />
    </SendMessageWrap>,
  );
  const { sendMessageController: typing } = room;
  const type = async (isTyping: boolean) => {
    vi.spyOn(typing, 'handleIsShowSendMsgWrap').mockReturnValue(isTyping);
    typing.update();
    await act(() => new Promise(requestAnimationFrame));
  };
  const isSeen = () => getComputedStyle(getByText('lottery')).display !== 'none';
  await type(true);
  expect([isSeen(), !!queryByText('发送')]).toEqual([false, true]);
  await type(false);
  expect([isSeen(), came.mock.calls.length, went.mock.calls.length]).toEqual([true, 1, 0]);
});
