import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { emiter } from '#/base/events';
import { relationOf } from '#/model/relation';
import { UserInfo } from '#/model/user';
import { PeerRelation } from './peer_relation';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('offers what the two can still become, also when the first answer was lost', async () => {
  const ask = vi.spyOn(friendAction, 'doGetRelationLevel');
  ask.mockResolvedValueOnce(undefined).mockResolvedValue(relationOf(0));
  const relation = new PeerRelation({ call: { peer: new UserInfo({ id: 8 }) } } as never).begin();
  const offers = () => [!relation.isFollowed, !relation.isCloseFriend];
  await vi.advanceTimersByTimeAsync(0);
  expect(offers()).toEqual([false, false]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(offers()).toEqual([true, true]);
  emiter.emit('user.followed', 8);
  expect(offers()).toEqual([false, true]);

  ask.mockResolvedValue({ ...relationOf(0), isCloseFriend: true, isFollowing: true });
  emiter.emit('refresh_my_friends_list', 8); // the other one has given what it takes
  await vi.advanceTimersByTimeAsync(0);
  expect(offers()).toEqual([false, false]);
});
