import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import * as gates from '#/features/certification/feature_gates';
import { DynamicInfo } from '#/model/moment';
import { relationOf } from '#/model/relation';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { GreetAtOnce } from './greet_at_once';

beforeEach(() => {
  RandomCustomMessage.unsaid.clear();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(gates, 'tellRefusal').mockReturnValue();
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  vi.spyOn(RandomCustomMessage, 'randomMessageContent').mockReturnValue('你好');
  DorvZTConfigManager.instance.sayHiABTest = false;
});

const begin = (relationLevel: number, answered = 0) => {
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(answered));
  const moment = new DynamicInfo({ relationLevel, user: new UserInfo({ id: 9 }) });
  const button = new GreetAtOnce({ moment, fromPage: '', scene: 'moving', track: vi.fn() });
  button.begin();
  return button;
};

/** By the relation in the moment, and by the server's answer. A followed author hasn't been greeted yet. */
test.each([
  [0, 0, false],
  [32, 32, false],
  [8, 0, true],
  [0, 64, true],
  [0, 1, true],
])('a level of %i, answered with %i', async (level, answered, isGreeted) => {
  const button = begin(level, answered);
  await new Promise((done) => setTimeout(done));
  expect(button.isGreeted).toBe(isGreeted);
});

test('a newer record of the moment tells who was greeted, but not who is a friend', async () => {
  const user = new UserInfo({ id: 9 });
  const [button, friend] = [begin(0), begin(0, 64)];
  await new Promise((done) => setTimeout(done));
  button.props.moment = new DynamicInfo({ relationLevel: 8, user });
  friend.props.moment = new DynamicInfo({ relationLevel: 0, user });
  expect([button.isGreeted, friend.isGreeted]).toEqual([true, true]);
});

/** The words go out only where nothing was said before. Without a portrait the chat tells what is missing. */
test.each([
  [0, 1, true],
  [1006, 0, true],
  [900, 0, true],
  [500, 0, false],
])('one tap, answered with %i', async (code, words, isGreeted) => {
  vi.spyOn(friendAction, 'thumbUpUser').mockResolvedValue(new ApiResponse(code, '不行'));
  const button = begin(0);
  button.greet();
  button.greet();
  await vi.waitFor(() =>
    expect(friendAction.thumbUpUser).toHaveBeenCalledExactlyOnceWith(9, '你好', { source: 'feed' }),
  );
  await new Promise((done) => setTimeout(done));
  expect(RandomCustomMessage.sendRandomMessage).toHaveBeenCalledTimes(words);
  expect(button.isGreeted).toBe(isGreeted);
  expect(relationOf(button.props.moment.relationLevel).isLiked).toBe(code !== 900 && isGreeted);
});
