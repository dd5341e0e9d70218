/*
 * Renders a CardStack on a stub deck and plays two sideways swipes with touch events. The deck's
 * `flewAt` is set during the first, after the finger is down, and that swipe must not reach
 * `release`; the second must reach it once.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { BlindDateCornerModel } from '#/model/dating_card';
import { UserInfo } from '#/model/user';
import type { CardDeck } from './card_deck';
import { CardStack } from './card_stack';
import { StackedCard } from './card_supply';

test('whoever swipes once more before he has seen a card fly doesn’t like the next one', () => {
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const next = new StackedCard(BlindDateCornerModel.fromJson({}), UserInfo.fromJson({ id: 2, nick: '苏念' }));
  const release = vi.fn();
  const deck = { stack: [next], front: next, flewAt: 0, mayDrag: () => true, rebound: vi.fn(), release };
  const { container } = render(<CardStack deck={deck as unknown as CardDeck} />);
  const target = container.firstElementChild as HTMLElement;
  // `flies` runs between the touch and the first move. That move goes from 100 to 120, well over
  // the 4 points that `useFinger` asks for, and `pageY` stays at 400, so the gesture counts as
  // sideways.
  const swipe = (flies: () => void) => {
    const at = (x: number) => [{ identifier: 0, target, pageX: x, pageY: 400, clientX: x, clientY: 400 }];
    fireEvent.touchStart(target, { touches: at(100), changedTouches: at(100) });
    flies();
    for (const x of [120, 200, 280]) fireEvent.touchMove(target, { touches: at(x), changedTouches: at(x) });
    fireEvent.touchEnd(target, { touches: [], changedTouches: at(280) });
  };
  act(() =>
    swipe(() => {
      deck.flewAt = performance.now();
    }),
  );
  expect(release).not.toHaveBeenCalled();
  act(() => swipe(() => {}));
  expect(release).toHaveBeenCalledOnce();
});
