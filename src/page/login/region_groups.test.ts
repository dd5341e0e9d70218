import { expect, test } from 'vitest';
import { byLetter, groupRegions, regionsOf } from './region_groups';

test('regions in common use come first, those without a letter last', () => {
  const common = [
    { name: '中国大陆', code: '86', tagIndex: '★' },
    { name: '美国', code: '1', tagIndex: '★' },
  ];
  const all = [{ name: '中国大陆' }, { name: '3号岛' }, { name: '日本' }, { name: '美国' }];
  const groups = groupRegions([...regionsOf(common), ...byLetter(regionsOf(all))]);
  expect(groups.map(({ tag, regions }) => [tag, regions.map(({ name }) => name).join()])).toEqual([
    ['★', '中国大陆,美国'],
    ['M', '美国'],
    ['R', '日本'],
    ['Z', '中国大陆'],
    ['#', '3号岛'],
  ]);
});
