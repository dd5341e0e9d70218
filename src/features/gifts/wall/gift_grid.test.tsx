import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { GiftModel } from '#/model/gift';
import { Gifts } from './gift_grid';
import { GiftPanelState } from './gift_panel_state';
import { GiftWall } from './gift_wall';

class Wall extends GiftWall {
  giftWallType = 4;
}
class Panel extends GiftPanelState {
  wall = new Wall(3);
  tapGift() {}
}

test('gifts that take the place of others take no taps for a moment', () => {
  vi.useFakeTimers();
  const panel = new Panel();
  const { wall } = panel;
  const [rose, heart, castle] = [4, 1, 18].map((id) => new GiftModel({ id }));
  wall.giftList = [rose, heart, castle] as GiftModel[];
  const grid = () => <Gifts panel={panel} Cell={() => null} emptyBag="" />;
  const { container, rerender } = render(grid());
  const isCovered = () => !!container.firstElementChild?.lastElementChild?.matches('[aria-hidden]:empty');
  expect(isCovered()).toBe(false);
  wall.giftList = [heart, castle] as GiftModel[];
  rerender(grid());
  expect(isCovered()).toBe(true);
  act(() => vi.advanceTimersByTime(1000));
  expect(isCovered()).toBe(false);
});
