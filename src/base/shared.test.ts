import { expect, test } from 'vitest';
import { anew, shared } from './shared';

test('who asks meanwhile gets the same answer, or the same failure, and who asks later another one', async () => {
  let runs = 0;
  const ask = shared(async (name: string) => {
    const run = ++runs;
    await Promise.resolve();
    if (name === 'broken') throw new Error(`${run}`);
    return `${name} ${run}`;
  });
  const first = [ask('a'), ask('a'), ask('b')];
  expect([ask.isUnderWay('a'), ask.isUnderWay('c')]).toEqual([true, false]);
  expect(await Promise.all(first)).toEqual(['a 1', 'a 1', 'b 2']);
  expect(await ask('a')).toBe('a 3');
  const failures = await Promise.allSettled([ask('broken'), ask('broken')]);
  expect(failures.map((failure) => 'reason' in failure && failure.reason.message)).toEqual(['4', '4']);
  expect(ask.isUnderWay('broken')).toBe(false);
});

test('who asks anew meanwhile has it run once more, with what he says, and waits for it', async () => {
  const done: string[] = [];
  const run = anew(async (news: string) => {
    await Promise.resolve();
    if (news === 'broken') throw new Error(news);
    done.push(news);
  });
  const first = run('a');
  void run('b');
  await run('c');
  expect(done).toEqual(['a', 'c']);
  await first;
  await expect(run('broken')).rejects.toThrow('broken');
  await run('d');
  expect(done).toEqual(['a', 'c', 'd']);
});
