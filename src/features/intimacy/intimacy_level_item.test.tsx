/*
 * Renders the row of level 3 for pairs at different stages and looks for its words.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { IntimacyLevelModel } from '#/model/level';
import { IntimacyLevelItem } from './intimacy_level_item';

// Missing info reads like a score of 0. Once the pair is at level 3, the title replaces the
// condition.
test.each([
  [undefined, 1, '互相聊天解锁亲密值'],
  [undefined, 50, '心动值达到0/50解锁'],
  [{ level: 0, score: 0 }, 1, '互相聊天解锁亲密值'],
  [{ level: 1, score: 12 }, 50, '心动值达到12/50解锁'],
  [{ level: 3, score: 50 }, 50, '心动'],
])('two who have %o, at a level for %i', (info, score, words) => {
  const level = new IntimacyLevelModel({ level: 3, score, title: '心动' });
  const { queryByText } = render(<IntimacyLevelItem level={level} info={info} />);
  expect(queryByText(words)).not.toBeNull();
});
