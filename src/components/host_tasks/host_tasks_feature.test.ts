import { expect, test } from 'vitest';
import { HotIntroduceCard } from './host_tasks_feature';

test.each([
  ['once', '给你3张卡片', '3张', ['给你', '3张', '卡片']],
  ['at the end', '给你3张', '3张', ['给你', '3张', '']],
  ['twice', '3张加3张', '3张', ['3张加3张', '', '']],
  ['nowhere', '给你3张', '卡片', ['给你3张', '', '']],
  ['empty', '给你3张', '', ['给你3张', '', '']],
])('a highlight that stands there %s leaves the whole sentence', (_, content, high_light, parts) => {
  expect(HotIntroduceCard.fromJson({ content, high_light }).parts).toEqual(parts);
});
