import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserInfo } from '#/model/user';
import { testRoom } from '../test_room';
import { QuickGiftBtn } from './seat_buttons';

test('no heart on a seat pays for somebody from the moment at which the user blocks him', () => {
  const room = testRoom({ roomId: '1', owner: 1 });
  const { container } = render(<QuickGiftBtn room={room} user={new UserInfo({ id: 5 })} />);
  expect(container.firstChild).not.toBeNull();
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockReturnValue(true);
  act(() => void emiter.emit('user.blocked', 5));
  expect(container.firstChild).toBeNull();
});
