import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { emiter } from '#/base/events';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { LoginIntroduceFollow } from './login_introduce_follow';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('the tap that greets and follows all whom the house recommends leaves out whom she has blocked', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, defaultPortrait: 0 });
  const blocked = new Set([2]);
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockImplementation((uid = 0) => blocked.has(uid));
  const greet = vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  const like = vi.spyOn(friendAction, 'doBatchLike').mockResolvedValue(new ApiResponse(0));
  const follow = vi.spyOn(friendAction, 'doPostFollowWithUserId').mockResolvedValue(true);
  const dialog = new LoginIntroduceFollow(
    [1, 2, 3].map((id) => new UserInfo({ id })),
    vi.fn(),
  ).begin();
  emiter.emit('user.blocked', blocked.add(3) && 3); // on his page, to which it has led her
  await dialog.sayHi.run();
  expect([greet, like, follow].map(({ mock }) => mock.calls.map(([whom]) => whom))).toEqual([[1], [[1]], [1]]);
});
