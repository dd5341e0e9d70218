/*
 * Checks which text a greeting gets and whether the senders report it as sent, with one mock in
 * place of both sending slots. The configuration and the slots are shared objects, so both are put
 * back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { greetings } from '#/config/greetings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from './custom_message';

const { slots, randomMessageContent, sendRandomMessage, sendFollowMessage } = RandomCustomMessage;
const config = DorvZTConfigManager.instance;

afterEach(() => {
  config.reset();
  slots.sendPrivateLikeMessage = slots.sendPrivateFollowMessage = undefined;
});

test.each([
  [[], greetings[0], greetings.at(-1)],
  [['你好呀'], '你好呀', '你好呀'],
])('greets with what the configuration has, or else the app: %j', (configured, first, last) => {
  config.autoSayhelloTextList = configured;
  // The index is the random number times the length, rounded down: 0 picks the first text and
  // 0.9999 the last of a short list.
  const random = vi.spyOn(Math, 'random').mockReturnValue(0);
  expect(randomMessageContent()).toBe(first);
  random.mockReturnValue(0.9999);
  expect(randomMessageContent()).toBe(last);
});

test('tells whether a greeting has gone out, and sends none to nobody', async () => {
  const send = vi.fn(async (): Promise<{ type: string } | undefined> => ({ type: 'text' }));
  slots.sendPrivateLikeMessage = slots.sendPrivateFollowMessage = send;
  expect(await Promise.all([sendRandomMessage(0, '你好'), sendFollowMessage(undefined)])).toEqual([false, false]);
  expect(send).not.toHaveBeenCalled();
  expect(await Promise.all([sendRandomMessage(7, '你好'), sendFollowMessage(7)])).toEqual([true, true]);
  // An answer of nothing, or a row of type "tips", counts as not sent although the slot itself
  // didn't fail.
  for (const refused of [undefined, { type: 'tips' }]) {
    send.mockResolvedValue(refused);
    expect(await sendRandomMessage(7, '你好')).toBe(false);
  }
});
