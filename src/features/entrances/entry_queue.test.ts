import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { EnterRoomEffectAssetManager } from '#/control/resources/animation_assets';
import { ActivityResource } from '#/model/activity_resource';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { EntryQueue } from './entry_queue';

let queue: EntryQueue;
const spy = () => vi.spyOn(EnterRoomEffectAssetManager, 'getEnterRoomEffectBuffer');

beforeEach(() => {
  vi.useFakeTimers();
  spy().mockResolvedValue(new Uint8Array(1));
  vi.spyOn(userAction, 'doGetOtherUserActivityResource').mockImplementation(async (uid) =>
    ActivityResource.fromJson({ resource_set: uid === 99 ? {} : { effect: [{ url: `${uid}`, md5: 'm' }] } }),
  );
  queue = new EntryQueue('effect').begin();
});
afterEach(() => {
  queue.end();
  vi.useRealTimers();
});

const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const enter = (...ids: number[]) => {
  for (const id of ids) queue.enter(new UserInfo({ id }));
  return settle();
};
const next = () => {
  if (queue.now) queue.seen(queue.now);
  return settle();
};

test('those who come in are announced one after the other; who comes again waits again, who has gone is not', async () => {
  await enter(11, 12, 13, 14, 12, 11);
  queue.leave(new UserInfo({ id: 14 }));
  Dadavav.instance.appLifecycleState = 'paused'; // nobody looks at the room
  await enter(15);
  Dadavav.instance.appLifecycleState = 'resumed';
  const seen: number[] = [];
  while (queue.now) {
    seen.push(queue.now.user.id);
    await next();
  }
  expect(seen).toEqual([11, 13, 12]);
});

test('an entry that fails, or wears nothing by the word of the server, costs only itself', async () => {
  spy().mockImplementation(async ({ url }) => {
    if (url === '21') throw new Error('no network');
    return url === '22' ? new Promise(() => {}) : new Uint8Array(1);
  });
  await enter(21, 99, 22, 23, 24);
  await settle(8000);
  expect(queue.now?.user.id).toBe(23);
  await settle(15_000); // its end is never told
  expect(queue.now?.user.id).toBe(24);
});
