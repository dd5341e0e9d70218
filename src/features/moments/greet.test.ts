import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { jumpUtil } from '#/components/open_person';
import { RandomCustomMessage } from '#/control/message/custom_message';
import * as gates from '#/features/certification/feature_gates';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { greetAuthor } from './greet';

let greet = (_: string) => {};

beforeEach(() => {
  RandomCustomMessage.unsaid.clear();
  vi.spyOn(jumpUtil, 'jumpToHalfImScreenPage').mockImplementation(async (_user, _page, options) => {
    greet = options?.function ?? greet;
  });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(gates, 'tellRefusal').mockReturnValue();
  vi.spyOn(maidianApi, 'upload').mockReturnValue(undefined as never);
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
});

/** What the server says, whether the words go out, and what is told of it. */
test.each([
  ['a card', 2, 0, true, 1, { position: '3' }],
  ['a card', 2, 1006, false, 0, { position: '3' }],
  ['a card', 2, 900, false, undefined, undefined],
  ['a card', 2, -1, false, undefined, undefined],
  ['a sheet', undefined, 0, true, undefined, undefined],
  ['a sheet', undefined, 1006, true, undefined, undefined],
  ['a sheet', undefined, 500, false, undefined, undefined],
])('from %s (%s), code %i', async (_, index, code, isSent, success, place) => {
  const author = new UserInfo({ id: 9, isLike: 0 });
  vi.spyOn(friendAction, 'thumbUpUser').mockResolvedValue(new ApiResponse(code, '不行'));
  greetAuthor(author, { index });
  greet('你好');
  greet('你好'); // a second tap
  await vi.waitFor(() => expect(friendAction.thumbUpUser).toHaveBeenCalledExactlyOnceWith(9, '你好', {}));
  await new Promise((done) => setTimeout(done));
  expect(RandomCustomMessage.sendRandomMessage).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(author.isLike).toBe(isSent ? 1 : 0);
  const isTold = vi.mocked(toasts.showToastWidget).mock.calls.some(([words]) => words === '不行');
  const isLed = vi.mocked(gates.tellRefusal).mock.calls.length > 0;
  expect([isTold, isLed]).toEqual([code === 500 || code === -1, code === 900]);
  const told = (event: string) => vi.mocked(maidianApi.upload).mock.calls.find(([id]) => id === event)?.[2];
  expect(told('like_callback_successful')?.success).toBe(success);
  if (place) expect(told('first_click_stranger')).toMatchObject(place);
  else expect(told('first_click_stranger')).toBeUndefined();
});
