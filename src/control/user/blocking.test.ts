import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blackAction } from '#/api/black_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import * as toasts from '#/utils/toast/toast_util';
import { Blocking } from './blocking';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

const toast = vi.fn();

beforeEach(() => {
  UserBlackListCacheManager.instance.clear();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast.mockReset());
  vi.spyOn(blackAction, 'doGetBlackState').mockResolvedValue(new ApiResponse(0, '', { state: { black: 0 } }));
  vi.spyOn(imClient, 'getBlackListStatus').mockResolvedValue(0);
});

test('a person whom only the message service blocks is shown as blocked on each page until one unblocks them', async () => {
  const change = vi.spyOn(blackAction, 'doBlackOperation').mockResolvedValue(new ApiResponse(5));
  const pages = [new Blocking(7).begin(), new Blocking(7).begin()] as const;
  const shown = () => pages.map(({ isBlack }) => isBlack);
  await vi.waitFor(() => expect(shown()).toEqual([true, true]));
  pages[0].set(false);
  await vi.waitFor(() => expect(toast).toHaveBeenLastCalledWith('解除拉黑失败!'));
  expect(shown()).toEqual([true, true]);
  change.mockResolvedValue(new ApiResponse(0));
  pages[1].set(false);
  await vi.waitFor(() => expect(shown()).toEqual([false, false]));
  expect(change.mock.lastCall).toEqual(['del', 7, { source: 1 }]);
  for (const page of pages) page.end();
});
