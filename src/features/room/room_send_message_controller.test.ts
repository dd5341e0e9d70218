import { beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import * as risk from '#/control/risk_control_manager';
import { RoomInfo } from '#/model/room';
import * as toasts from '#/utils/toast/toast_util';
import { RoomSendMessageController } from './room_send_message_controller';

let typing: RoomSendMessageController;
let sent: string[];
/** Ends the send that is under way. */
let finish: (error?: Error) => void;
const toast = () => vi.mocked(toasts.showToastWidget);

beforeEach(() => {
  sent = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(() => {});
  vi.spyOn(maidianApi, 'upload').mockImplementation(() => {});
  typing = new RoomSendMessageController(new RoomInfo({ roomId: 'r1' }), (text) => {
    sent.push(text);
    return new Promise<void>((done, fail) => (finish = (error) => (error ? fail(error) : done())));
  });
  typing.input.current = { focus() {}, blur: () => typing.inputProps.onBlur() };
  typing.inputProps.onFocus();
});

const submit = (text: string) => {
  typing.setText(text);
  return typing.handleLiveRoomChatMsgInputSubmitted(text);
};
const emoji = (count: number) => '😀'.repeat(count);

test.each([
  ['  你好\r\n\r\n大家  ', ['你好\n大家'], 0],
  [' \n ', [], 0],
  [emoji(140), [emoji(140)], 0],
  [emoji(141), [], 1],
])('%j is sent as %j', async (text, expected, toasted) => {
  void submit(text);
  expect(sent).toEqual(expected);
  expect(toast()).toHaveBeenCalledTimes(toasted);
  expect(typing.text).toBe(text);
});

test('a text leaves the input when it has gone out, and one at a time', async () => {
  const sending = submit('一');
  await submit('一');
  expect([sent, typing.hasFocus]).toEqual([['一'], true]);
  finish();
  await sending;
  expect([typing.text, typing.hasFocus]).toEqual(['', false]);
  void submit('二');
  expect(sent).toEqual(['一', '二']);
});

test('what is typed meanwhile stays', async () => {
  const sending = submit('一');
  typing.setText('一，二');
  finish();
  await sending;
  expect([typing.text, typing.hasFocus]).toEqual(['一，二', true]);
});

test('a text that couldn’t be sent stays', async () => {
  const sending = submit('一');
  finish(new Error('no network'));
  await sending;
  expect([typing.text, typing.hasFocus]).toEqual(['一', false]);
});

test('whoever has to show his face first says nothing', async () => {
  vi.spyOn(risk, 'needWashWhite').mockReturnValue(true);
  await submit('一');
  expect([sent, typing.text]).toEqual([[], '一']);
});
