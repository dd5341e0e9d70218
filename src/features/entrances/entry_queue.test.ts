/*
 * Checks the order of `EntryQueue` and its handling of failures, with the loading of movies
 * mocked. The tests play the part of the view: they read `now` and call `seen` when a movie would
 * have ended.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { EnterRoomEffectAssetManager } from '#/control/resources/animation_assets';
import { ActivityResource } from '#/model/activity_resource';
import { UserInfo } from '#/model/user';
import { EntryQueue } from './entry_queue';

let queue: EntryQueue;
const spy = () => vi.spyOn(EnterRoomEffectAssetManager, 'getEnterRoomEffectBuffer');

beforeEach(() => {
  spy().mockResolvedValue(new Uint8Array(1));
  queue = new EntryQueue('effect').begin();
});
afterEach(() => {
  queue.end();
});

/**
 * A timer fires after the pending promise callbacks, so the mocked loads have finished by then.
 */
const settle = () => new Promise((done) => setTimeout(done));
const enter = (...ids: number[]) => {
  for (const id of ids) {
    // Id 99 stands for a user without a movie; the others carry their id as the address.
    const resource_set = id === 99 ? {} : { effect: [{ url: `${id}`, md5: 'm' }] };
    queue.enter(new UserInfo({ id, activityResource: ActivityResource.fromJson({ resource_set }) }));
  }
  return settle();
};
const next = () => {
  queue.seen();
  return settle();
};

test('those who come in are announced one after the other; who comes again waits again, who has gone is not', async () => {
  await enter(11, 12, 13, 14, 12, 11);
  queue.leave(new UserInfo({ id: 14 }));
  const seen: number[] = [];
  while (queue.now) {
    seen.push(queue.now.user.id);
    await next();
  }
  // 11 is current at once, so its second entry is ignored. The second 12 turns 12, 13, 14 into 13,
  // 14, 12, and then 14 leaves.
  expect(seen).toEqual([11, 13, 12]);
});

test('an entry that fails, or wears nothing, costs only itself', async () => {
  spy().mockImplementation(async ({ url }) => {
    if (url === '21') throw new Error('no network');
    return new Uint8Array(1);
  });
  await enter(21, 99, 22);
  // 21 fails to load and 99 has nothing to load, so both are skipped without a call of `seen` from
  // here.
  expect(queue.now?.user.id).toBe(22);
});
