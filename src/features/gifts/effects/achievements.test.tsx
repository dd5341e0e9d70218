/*
 * Tests how `MedalAchieved` and a real `GiftDispatcher` pass the turn from one medal to the next.
 * One test plays a tiny generated film on the real clock; the other lets the film's download hang
 * and moves a fake clock.
 */
import { act, render, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { svga } from '../../../../art/svga';
import { EffectType, GiftDispatcher, LONGEST } from '../gift_dispatcher';
import { MedalAchieved } from './achievements';

test('the same medal twice in a row plays twice', async () => {
  const film = await svga({ width: 10, height: 10, fps: 20, seconds: 0.1, actors: [] });
  vi.stubGlobal('fetch', async () => new Response(film as BodyInit));
  Dadavav.instance.appLifecycleState = 'resumed';
  const giftDispatcher = new GiftDispatcher();
  // The cast will do because `MedalAchieved` reads nothing of the room but
  // `effects.giftDispatcher`.
  const { container } = render(<MedalAchieved room={{ effects: { giftDispatcher } } as RoomController} />);
  const medal = { kind: 'medal', name: '真心', animation: 'http://localhost/medal.svga' };
  // The very same object goes in twice, so a view that compared only the medals would see no
  // change between the two turns.
  for (const _ of [1, 2]) giftDispatcher.enqueue({ type: EffectType.achievement, giftData: medal });
  await waitFor(() => expect(giftDispatcher.isPlaying).toBe(false));
  expect([giftDispatcher.queue, container.textContent]).toEqual([[], '']);
});

test('a medal whose film never comes takes nothing from the next', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  Dadavav.instance.appLifecycleState = 'resumed';
  const giftDispatcher = new GiftDispatcher();
  const { container } = render(<MedalAchieved room={{ effects: { giftDispatcher } } as RoomController} />);
  await act(async () => {
    for (const name of ['真心', '热心']) {
      const giftData = { kind: 'medal', name, animation: `http://localhost/${name}.svga` };
      giftDispatcher.enqueue({ type: EffectType.achievement, giftData });
    }
  });
  // Once the second medal replaces the first, the first one's cleanup still calls its own
  // `playNext`. That late call must not end the second medal's turn.
  await act(() => vi.advanceTimersByTimeAsync(LONGEST));
  expect(container.textContent).toContain('热心');
});
