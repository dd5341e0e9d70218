import { expect, test } from 'vitest';
import { BadgeManager } from './badge_manager';

test('tells who listens of each count, the last first, until he leaves', () => {
  const badges = new BadgeManager();
  const heard: string[] = [];
  const listener = (name: string) => (type: string, count: number) => heard.push(`${name} ${type} ${count}`);
  const [a, b] = [listener('a'), listener('b')];
  for (const each of [a, b, a]) badges.on('match', each);

  badges.setBadgeCount('match', -3);
  expect(heard.splice(0)).toEqual(['a match 0', 'b match 0', 'a match 0']);
  expect(badges.getBadgeCount('match')).toBe(0);

  badges.off('match', a);
  badges.off('match', () => {});
  badges.setBadgeCount('match', 2);
  badges.setBadgeCount('attention', 1);
  expect(heard.splice(0)).toEqual(['a match 2', 'b match 2']);

  badges.clear();
  badges.setBadgeCount('match', 4);
  badges.clear();
  expect([heard, badges.getBadgeCount('match')]).toEqual([[], 0]);
});

test('a count that was set since the server was asked is newer, and an answer without one changes nothing', async () => {
  const badges = new BadgeManager();
  const learning = badges.learnBadgeCount('match', Promise.resolve(5));
  badges.setBadgeCount('match', 0);
  await learning;
  expect(badges.getBadgeCount('match')).toBe(0);
  for (const told of [3, undefined]) await badges.learnBadgeCount('match', Promise.resolve(told));
  expect(badges.getBadgeCount('match')).toBe(3);
});
