import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserInfo } from '#/model/user';
import { testRoom } from '../test_room';
import { QuickGiftBtn } from './seat_buttons';

test('no heart on a seat pays for somebody whom the user has blocked', () => {
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockImplementation((uid) => uid === 5);
  const room = testRoom({ roomId: '1', owner: 1 });
  const heartFor = (id: number) =>
    render(<QuickGiftBtn room={room} user={new UserInfo({ id })} />).container.firstChild;
  expect([heartFor(5), heartFor(6)]).toEqual([null, expect.anything()]);
});
