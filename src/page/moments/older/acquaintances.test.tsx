import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { openApp } from '#/base/navigation';
import type { UserInfo } from '#/model/user';
import { AcquaintancePage } from './acquaintances';

test.each<[what: string, friends: Promise<UserInfo[] | undefined>, isAlone: boolean]>([
  ['knows nobody', Promise.resolve([]), true],
  ['waits for the list of friends', new Promise(() => {}), false],
  ['gets no answer', Promise.resolve(undefined), false],
])('a user who %s reads that nobody is there only if that is known', async (_what, friends, isAlone) => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(friendAction, 'doGetMyLiveAcquaintanceList').mockReturnValue(friends);
  vi.spyOn(dynamicAction, 'doGetAcquaintanceTimeline').mockResolvedValue(new ApiResponse(0, '', []));
  const { container } = render(<AcquaintancePage />);
  await act(() => new Promise<void>((done) => setTimeout(done, 50)));
  expect(container.textContent?.includes('没有熟人在')).toBe(isAlone);
});
