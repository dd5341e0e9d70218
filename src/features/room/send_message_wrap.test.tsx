import { act, render } from '@testing-library/react';
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import { SendMessageWrap } from './send_message_wrap';
import { testRoom } from './test_room';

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
