/*
 * Tests the paged lists of friends and close friends against the simulated server in world, with
 * the toasts and the card message replaced by spies. Each test opens its lists through opened,
 * which begins a model, waits for its first page and keeps the handle so that afterEach can end
 * it. Most tests then act on one list and check what the events changed in it or in another.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import type { Route } from '#/base/navigation';
import { FriendItemManager } from '#/control/user/friend_item_manager';
import * as cards from '#/features/chat/send_cards';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { CloseFriendRows, FriendRows } from './friend_rows';

const question = () => ({ close: vi.fn() }) as unknown as Route;
const open: { end(): void }[] = [];
const opened = async <L extends FriendRows | CloseFriendRows>(list: L): Promise<L> => {
  open.push(list.begin());
  // begin starts the first load without waiting for it, so this polls every 5 ms until the list is
  // known and no load is running.
  await vi.waitFor(() => expect([list.isKnown, list.isLoading]).toEqual([true, false]), { interval: 5 });
  return list;
};
const ids = (list: FriendRows | CloseFriendRows) => list.rows.map(({ id }) => id);

let me: number;
let others: number[];

/** The user has 45 friends, close ones as well. */
beforeEach(() => {
  me = world.settle('我').id;
  others = Array.from({ length: 45 }, (_, i) => world.settle(`友${i}`, 1).id);
  // Every bond is set in both directions. Mutual follows make a friend, so friends, follows and
  // fans all hold the same 45 people, and the first test can compare two lists directly.
  for (const other of others)
    for (const bonds of [world.follows, world.closeFriends]) {
      bonds.set(me, other);
      bonds.set(other, me);
    }
  as({ id: me });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(cards, 'sendDeleteCloseFriendMsg').mockResolvedValue(undefined as never);
});
afterEach(() => {
  // splice(0) hands over the handles and empties the array in one step, so the next test doesn't
  // end these lists again.
  for (const list of open.splice(0)) list.end();
  FriendItemManager.clearRefreshMap();
});

// Two of the first 20 rows go, so the next page has to begin at 18. Beginning at 20 would skip two
// people, because the server's list has become shorter as well.
test('whoever is removed leaves all lists, and nobody is skipped', async () => {
  const [friends, follows] = [await opened(new FriendRows('myFriends')), await opened(new FriendRows('myFollows'))];
  const asked = question();
  const [first, second] = friends.rows;
  await friends.removing.run(first as never, asked);
  await friends.removing.run(second as never, question());
  expect(asked.close).toHaveBeenCalledOnce();
  // The follows list took no part in the removal; it dropped both people on the user.unfollowed
  // event.
  expect(ids(follows)).toEqual(ids(friends));
  while (!friends.noMore) await friends.more();
  expect(ids(friends).sort()).toEqual(others.filter((id) => id !== first?.id && id !== second?.id));
});

test('a refused removal changes nothing', async () => {
  const friends = await opened(new FriendRows('myFriends'));
  vi.spyOn(friendAction, 'doPostCancleFollowWithUserId').mockResolvedValue(false);
  const asked = question();
  await friends.removing.run(friends.rows[0] as never, asked);
  expect(asked.close).not.toHaveBeenCalled();
  // One full page, as before the attempt.
  expect(friends.rows).toHaveLength(20);
});

test('close friends: one goes, there is room for another, and the next page begins one earlier', async () => {
  const close = await opened(new CloseFriendRows());
  // Set after opening, because each load overwrites the limit with the server's. 45 of 45 counts
  // as full; one removal leaves 44.
  close.upperLimit = 45;
  expect(close.isFull).toBe(true);
  const [first] = close.rows;
  await close.removing.run(first as never, question());
  expect([close.total, close.isFull, world.closeFriends.has(first?.id ?? 0, me)]).toEqual([44, false, false]);
  expect(cards.sendDeleteCloseFriendMsg).toHaveBeenCalledExactlyOnceWith(first);
  while (!close.noMore) await close.more();
  expect(ids(close).sort()).toEqual(others.filter((id) => id !== first?.id));
});

test('a follow elsewhere shows on the card', async () => {
  const close = await opened(new CloseFriendRows());
  const [friend] = close.rows;
  // Calls the API directly instead of the model's act, so the card can learn of it only through
  // the event.
  await friendAction.doPostCancleFollowWithUserId(friend?.id);
  expect(close.rows[0]?.isFollow).toBe(0);
  await close.following.run(friend as never);
  expect(close.rows[0]?.isFollow).toBe(1);
});

// Loading the first page of fans notes a time for 'fans'. The refused upload keeps it, the
// accepted one clears it, and the third has nothing left to tell.
test('what the server hasn’t taken of the lists that were seen is told again', async () => {
  await opened(new FriendRows('myFans'));
  const tell = vi.spyOn(friendAction, 'clearContactNotice').mockResolvedValue(false);
  await FriendItemManager.uploadServerTimes();
  tell.mockResolvedValue(true);
  await FriendItemManager.uploadServerTimes();
  await FriendItemManager.uploadServerTimes();
  expect(tell.mock.calls.map(([times]) => Object.keys(times))).toEqual([['fans'], ['fans'], []]);
});
