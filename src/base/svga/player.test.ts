import { expect, test, vi } from 'vitest';
import type { LoadedMovie } from './load';
import { SvgaPlayer } from './player';

const movie = { width: 1, height: 1, fps: 20, frames: 30 } as LoadedMovie;

test('a movie played once ends after its time and leaves the stage', async () => {
  vi.useFakeTimers();
  const player = new SvgaPlayer();
  const ended = player.play(movie, true);
  vi.advanceTimersByTime(1499);
  expect(player.scene.value?.movie).toBe(movie);
  vi.advanceTimersByTime(1);
  expect(await ended).toBe(true);
  expect(player.scene.value).toBeUndefined();
});

test('a repeated movie ends only when it is stopped or another one comes', async () => {
  vi.useFakeTimers();
  const player = new SvgaPlayer();
  const first = player.play(movie, false);
  vi.advanceTimersByTime(60_000);
  const second = player.play(movie, false);
  expect(await first).toBe(false);
  expect(player.scene.value).toBeDefined();
  player.stop();
  expect(await second).toBe(false);
  expect(player.scene.value).toBeUndefined();
});
