import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { LoginIntroduceFollow } from './login_introduce_follow';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('one tap greets and follows all whom the house recommends', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, defaultPortrait: 0 });
  const greet = vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  const like = vi.spyOn(friendAction, 'doBatchLike').mockResolvedValue(new ApiResponse(0));
  const follow = vi.spyOn(friendAction, 'doPostFollowWithUserId').mockResolvedValue(true);
  const dialog = new LoginIntroduceFollow(
    [1, 2, 3].map((id) => new UserInfo({ id })),
    vi.fn(),
  ).begin();
  await dialog.sayHi.run();
  expect([greet, like, follow].map(({ mock }) => mock.calls.map(([whom]) => whom))).toEqual([
    [1],
    [[1, 2, 3]],
    [1, 2, 3],
  ]);
});
