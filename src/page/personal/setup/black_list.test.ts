import { beforeEach, expect, test, vi } from 'vitest';
import * as pops from '#/components/dialog/bottom_pop';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { imClient } from '#/platform/im/im_client';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../../sandbox/test_services';
import { BlackList } from './black_list';

const nicks = (list: BlackList) => list.rows.map(({ nick }) => nick);

beforeEach(() => {
  UserBlackListCacheManager.instance.clear();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(pops, 'showBottomPop').mockResolvedValue('确认');
});

test('no page misses anybody after a removal, and those of the message service follow', async () => {
  const me = as(world.settle('我'));
  const blocked = Array.from({ length: 25 }, (_, i) => world.settle(`人${i}`));
  for (const { id } of blocked) world.blocks.set(me.id, id);
  const older = world.settle('旧人');
  world.oldBlocks.set(me.id, older.id);
  vi.spyOn(imClient, 'getBlackList').mockImplementation(async () => ({
    code: 0,
    userIds: [...world.blocks.by(me.id), older.id].map(String),
  }));

  const list = new BlackList().begin();
  await vi.waitFor(() => expect(list.rows).toHaveLength(20));
  await list.offerToFree(list.rows[0] as (typeof list.rows)[0]);
  expect(world.blocks.has(me.id, blocked[24]?.id ?? 0)).toBe(false);
  while (!list.noMore) await list.more();
  expect(nicks(list)).toEqual([
    ...blocked
      .slice(0, 24)
      .reverse()
      .map(({ nick }) => nick),
    '旧人',
  ]);

  await list.offerToFree(list.rows.at(-1) as (typeof list.rows)[0]);
  expect(world.oldBlocks.by(me.id)).toEqual([]);
  expect(nicks(list)).not.toContain('旧人');
  list.end();
});

test('without an answer of the message service the server’s list is shown, and the rest can be asked for again', async () => {
  const me = as(world.settle('我'));
  const [known, older] = [world.settle('他'), world.settle('旧人')];
  world.blocks.set(me.id, known.id);
  const ask = vi.spyOn(imClient, 'getBlackList').mockResolvedValue({ code: 30001, userIds: [] });
  const list = new BlackList().begin();
  await vi.waitFor(() => expect(list.hasFailed).toBe(true));
  expect([nicks(list), list.noMore]).toEqual([['他'], false]);
  ask.mockResolvedValue({ code: 0, userIds: [String(older.id)] });
  await list.retry();
  expect([nicks(list), list.noMore]).toEqual([['他', '旧人'], true]);
  list.end();
});
