import { expect, test } from 'vitest';
import { TabController } from './tab_controller';

test('the pages do not take the choice back while they follow a tap', () => {
  const tabs = new TabController(1);
  tabs.animateTo(3);
  tabs.follow(1.2);
  expect(tabs.index.value).toBe(3);
});
